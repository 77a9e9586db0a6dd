// The base of every screen that opens over the game. Its panel springs in while the veil behind it darkens, and its buttons
// follow in a standard way unless the panel has its own EFPopupBtn. A subclass defines what a screen shows, never how it
// moves. Screens are defined in content/templates/popups/NAME.json, created when they open and removed when they have closed.
// Everything runs in real time, so that screens move while the level is paused.
#pragma once
#include <functional>
#include <string_view>

#include "platform/scene/Component.h"

class UIPopup : public Component {
  public:
    virtual void ShowPopup(std::function<void()> callBack = {});  // calls back when the panel has arrived
    virtual void HidePopup();                                     // a second call does nothing
    void Dismiss();  // the player closes it, which makes a sound: "OnClick": "HidePopup", Esc
    bool HasArrived() const { return arrived; }  // tutorials don't highlight anything before that
    bool IsClosing() const { return closing; }
    virtual bool HidesPopupsBelow() const { return false; }  // hides all screens below

    virtual void OnUncovered() {}  // the screen above has closed; the player may own more now

    std::function<void()> onShown;   // after the panel has arrived
    std::function<void()> onClosed;  // after it has closed, but not when its scene ends

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  protected:
    virtual void OnShow() {}   // it starts to open: fill in its numbers
    virtual void OnClose() {}  // it starts to close

    Ref<Node> BG;        // the panel; unless set, the child "popup"
    Ref<Node> imgBlack;  // the veil; unless set, the child "veil"

  private:
    friend UIPopup* OpenPopup(std::string_view name);
    Task Arrive();
    void Go();
    void LiftVeil();

    std::string openedAs;  // the name it was opened by
    bool arrived = false, closing = false;
    float dark = 1;  // the veil's opacity while the popup is shown
    Vec2 restScale{1, 1};
};

// Opens a screen by name on top of all others, or brings it back to the top if it is already open. Returns null for the goal of
// a level, which is no UIPopup, and for an unknown name, which is logged as an error.
UIPopup* OpenPopup(std::string_view name);
template <class T>
T* OpenPopup(std::string_view name) {
    return dynamic_cast<T*>(OpenPopup(name));
}
bool HasPopup(std::string_view name);
bool IsAnyPopupOpen();
UIPopup* TopPopup();  // null if none is open
