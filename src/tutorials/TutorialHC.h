// The lesson that runs in a level. While it is there no guest comes on his own, no clock and no patience runs. Where it
// points only that takes a tap; else the kitchen works as ever. While a guest waits it shows what his order needs next,
// whatever the player did before, and when that can be done, so nobody is sent to an empty glass. A lesson that finds no
// way on leaves the level to the player.
#pragma once
#include <functional>
#include <string>

#include "platform/widgets/Touch.h"

class ItemClick;
class LessonLight;
class TouchGroup;
struct LessonPanel;

class TutorialHC : public Touch {
  public:
    static Ref<TutorialHC> Instance();                 // none while no lesson runs
    static TutorialHC& Begin(const std::string& key);  // what is stored when it was learnt
    static void BeginOnMap(const std::string& key);    // at the panel its book names

    void SetStep(int step);
    int CurrentStep = 0;
    void Follow(const std::string& next);  // a panel, "end", "guest", "wait"; nothing: the panel stays
    void End(bool learnt);
    bool paused = false;  // it holds the level

    bool IsLit() const { return lit; }
    Node* Target() const { return target.Get(); }  // where the tap belongs; none: anywhere

    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnClicked(const Pointer& pointer) override;
    bool Hit(Vec2 placeOnCanvas) const override;

  private:
    void Turn(const LessonPanel& next, ItemClick* at);  // the page
    void Lead();
    void GoOn();
    bool Points() const;  // it shows a place to tap
    bool TakesTaps() const;
    bool CanShow() const;
    void Show();
    void Hide();
    void Leave();  // the level goes on without it
    void ClickAnywhere();

    std::string key;
    const LessonPanel* panel = nullptr;
    Ref<Node> target, leave;
    Ref<ItemClick> place;
    Ref<LessonLight> light;
    Ref<TouchGroup> taps;
    bool lit = false;
    bool hasSpoken = false;
    float waited = 0;  // for the step to become possible
};
