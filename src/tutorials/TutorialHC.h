// The tutorial that is running, in a level or on a map. In a level, the time limit and the guests' patience are
// paused meanwhile, and guests come only when the tutorial lets them in. While it asks for a tap, taps reach only
// what it highlights.
//
// A tutorial shows one panel after the other, each with a text and usually something to tap; the script numbers
// them (see TutorialScript.h). While a guest waits, the tutorial works out the next tap that their order needs,
// whatever the player did before. The panel for it appears when that tap is possible. If there is no such tap, the
// tutorial ends and the player continues alone.
#pragma once
#include <string>

#include "platform/widgets/TouchTarget.h"

class ItemClick;
class TutorialSpotlight;
class TouchGroup;
struct TutorialPanel;

class TutorialHC : public TouchTarget {
  public:
    static Ref<TutorialHC> Instance();                 // null while no tutorial is running
    static TutorialHC& Begin(const std::string& key);  // `key` is stored when the tutorial is completed
    static void BeginOnMap(const std::string& key);  // also shows the first panel of the map's tutorial `key`

    // Continues with the panel of this number, unless the waiting guest's order needs another tap first.
    void SetStep(int step);
    int CurrentStep = 0;  // number of the most recent panel that came from the script
    // Continues with a panel's number, "end", "guest" (the next guest comes in, without a panel) or "wait" (no
    // panel for now); "" keeps the current panel.
    void ContinueWith(const std::string& next);
    void Complete();                // stores that the player has seen the tutorial, and ends it
    void End();                     // unless completed, the tutorial can start again another time
    bool keepsLevelPaused = false;  // set it after Begin if the level must stay paused until the tutorial ends

    bool IsPanelShown() const { return isPanelShown; }
    Node* Target() const { return target.Get(); }  // what to tap; null: anywhere, or nothing for now

    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnTapped(const Pointer& pointer) override;
    bool HitTest(Vec2 canvasPosition) const override;

  private:
    void SetPanel(const TutorialPanel& next, ItemClick* nextPlace);
    void ChoosePanelForOrder();  // chooses the panel for the next tap that the guest's order needs
    void UpdatePanel();          // shows the panel when its tap is possible, or ends the tutorial
    bool IsPointing() const;     // a visible panel asks for a tap
    bool BlocksScene() const;    // taps don't reach the scene below
    bool CanShowPanel() const;
    void ShowPanel();
    void HidePanel();
    void Deactivate();         // from now on Instance() returns null
    void HandleTapAnywhere();  // continues if the panel only has to be read

    std::string key;
    const TutorialPanel* panel = nullptr;
    Ref<Node> target;           // what to tap: the node of `place`, or a button
    Ref<Node> secondHighlight;  // see TutorialPanel::secondHighlight
    Ref<ItemClick> place;       // null if the panel is about a button or is only to be read
    Ref<TutorialSpotlight> spotlight;
    Ref<TouchGroup> touchGroup;  // keeps taps from the scene below, see BlocksScene()
    bool isPanelShown = false;
    bool hasShownPanel = false;
    float waitedSeconds = 0;  // how long the tutorial has asked for no tap
};
