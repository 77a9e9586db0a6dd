// The base class of popups, the screens that open over the game. By default, the panel springs in, an overlay dims
// what is behind it, and the buttons follow. OpenPopup(NAME) creates a popup from its template,
// content/templates/popups/NAME.json; the popup removes itself when it has closed. If the template gives the panel
// an EFPopupBtn, the parts listed there follow instead of the buttons.
// The animations run in real time, so Stage::timeScale can't slow or stop them.
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "platform/scene/Component.h"

class UIPopup : public Component {
  public:
    // Plays the opening animation, then calls back. Called by the popup itself; override it to change the
    // animation.
    virtual void ShowPopup(std::function<void()> callBack = {});
    virtual void HidePopup();  // closes and removes the popup; a second call does nothing
    // For close buttons: plays a sound and calls HidePopup(). In scene files, the action "HidePopup" calls
    // Dismiss(), not HidePopup().
    void Dismiss();
    bool HasOpened() const { return hasOpened; }  // whether the opening animation is over
    bool IsClosing() const { return isClosing; }
    // Whether all popups below are invisible while this one is open.
    virtual bool HidesPopupsBelow() const { return false; }

    // Called when another popup has closed and this one is on top: the player may have bought something there. Also
    // called when an earlier purchase arrives while this popup is on top.
    virtual void OnUncovered() {}

    std::function<void()> onOpened;  // called when the opening animation is over
    std::function<void()> onClosed;  // called after the popup has closed, but not if the scene changes first

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  protected:
    virtual void OnShow() {}   // called when it starts to open: fill in texts and numbers here
    virtual void OnClose() {}  // called when it starts to close

    Ref<Node> BG;        // the panel; the child "popup" unless set
    Ref<Node> imgBlack;  // the dimming overlay; the child "veil" unless set

  private:
    friend UIPopup* OpenPopup(std::string_view name);
    Task PlayOpening();
    void FinishClosing();
    void FadeOutOverlay();

    std::string templateName;
    bool hasOpened = false, isClosing = false;
    float overlayOpacity = 1;  // while the popup is open
    Vec2 panelScale{1, 1};
};

// Opens a popup by name on top of all others, or brings it back to the top if it is already open. Returns null
// for an unknown name, which is logged as an error, and for "goal" (the goal of a level), which opens but isn't a
// UIPopup.
UIPopup* OpenPopup(std::string_view name);
template <class T>
T* OpenPopup(std::string_view name) {
    return dynamic_cast<T*>(OpenPopup(name));
}
bool IsKnownPopup(std::string_view name);  // false, and logs an error, if there is no such template
bool IsAnyPopupOpen();
UIPopup* TopPopup();  // null if none is open
