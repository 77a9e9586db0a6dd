// The tutorial that is running. Meanwhile no guests come by themselves, and neither the level's time nor patience
// runs out. When the tutorial points at something, only that takes taps; otherwise the kitchen works as usual.
//
// While a guest waits, the tutorial shows the next step for his order, whatever the player did before, and only once
// that step is possible, so nobody is sent to an empty glass. If there is no next step, the tutorial ends and leaves
// the level to the player.
#pragma once
#include <functional>
#include <string>

#include "platform/widgets/TouchTarget.h"

class ItemClick;
class TutorialSpotlight;
class TouchGroup;
struct TutorialPanel;

class TutorialHC : public TouchTarget {
  public:
    static Ref<TutorialHC> Instance();                 // null while no tutorial is running
    static TutorialHC& Begin(const std::string& key);  // `key` is stored once the tutorial is learnt
    static void BeginOnMap(const std::string& key);    // starts with the panel that the tutorial book gives

    void SetStep(int step);
    int CurrentStep = 0;
    void Follow(const std::string& next);  // a panel's number, "end", "guest" or "wait"; "": the panel stays
    void End(bool learnt);
    bool paused = false;  // it has paused the level

    bool IsLit() const { return lit; }
    Node* Target() const { return target.Get(); }  // what to tap; null: anywhere

    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnClicked(const Pointer& pointer) override;
    bool Hit(Vec2 canvasPosition) const override;

  private:
    void SetPanel(const TutorialPanel& next, ItemClick* at);  // turns to this panel
    void Lead();
    void GoOn();
    bool Points() const;  // it shows where to tap
    bool TakesTaps() const;
    bool CanShow() const;
    void Show();
    void Hide();
    void Leave();  // the tutorial no longer counts as running
    void ClickAnywhere();

    std::string key;
    const TutorialPanel* panel = nullptr;
    Ref<Node> target, leave;
    Ref<ItemClick> place;
    Ref<TutorialSpotlight> light;
    Ref<TouchGroup> taps;
    bool lit = false;
    bool hasSpoken = false;
    float waited = 0;  // seconds spent waiting for the step to become possible
};
