// The tutorial that is running. Meanwhile no guests come by themselves, and neither the level's time nor patience
// runs out. While the tutorial points at something, only that can be tapped; otherwise the kitchen works as usual.
//
// While a guest waits, the tutorial shows the next step for their order, whatever the player did before. It waits
// until that step is possible. If there is no next step, the tutorial ends and the player continues alone.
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
    static TutorialHC& Begin(const std::string& key);  // `key` is stored once the player has learnt it
    static void BeginOnMap(const std::string& key);    // starts with the first panel for this key

    void SetStep(int step);
    int CurrentStep = 0;
    // Goes on with a panel's number, "end", "guest" (the next one comes in) or "wait"; "" keeps the current panel.
    void ContinueWith(const std::string& next);
    void End(bool learnt);
    bool hasPausedLevel = false;

    bool IsShown() const { return isShown; }       // a panel is visible
    Node* Target() const { return target.Get(); }  // what to tap; null: anywhere

    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnClicked(const Pointer& pointer) override;
    bool HitTest(Vec2 canvasPosition) const override;

  private:
    void SetPanel(const TutorialPanel& next, ItemClick* nextPlace);
    void GuideByOrder();
    void UpdatePanel();
    bool IsPointing() const;  // a visible panel asks for a tap
    bool TakesTaps() const;
    bool CanShow() const;
    void Show();
    void Hide();
    void Deactivate();  // no longer counts as running
    void ClickAnywhere();

    std::string key;
    const TutorialPanel* panel = nullptr;
    Ref<Node> target, alsoLit;
    Ref<ItemClick> place;
    Ref<TutorialSpotlight> spotlight;
    Ref<TouchGroup> touchGroup;
    bool isShown = false;
    bool hasShownPanel = false;
    float waitedSeconds = 0;  // for the next step to become possible
};
