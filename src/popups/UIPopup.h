// The base class of every screen that opens over the game. All of them open and close with the same animation:
// the panel springs in, the veil behind it darkens, and the buttons follow. Subclasses only define what a
// screen shows. An EFPopupBtn on the panel replaces the motion of the buttons. Each screen is a template,
// content/templates/popups/NAME.json; it is created when it opens and removed when it has closed. Everything
// runs in real time, because the level below may be paused.
#pragma once
#include <functional>
#include <string_view>

#include "platform/scene/Component.h"

class UIPopup : public Component {
  public:
    virtual void ShowPopup(std::function<void()> callBack = {});  // calls back when it has opened
    virtual void HidePopup();                                     // a second call does nothing
    void Dismiss();  // the player closes it, with a sound; scenes call this with "OnClick": "HidePopup"
    bool HasOpened() const { return hasOpened; }  // the opening animation is over
    bool IsClosing() const { return isClosing; }
    virtual bool HidesPopupsBelow() const { return false; }

    virtual void OnUncovered() {}  // the screen above has closed; the player may own more now

    std::function<void()> onShown;   // called when the opening animation is over
    std::function<void()> onClosed;  // called after it has closed, but not when its scene ends

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  protected:
    virtual void OnShow() {}   // called when it starts to open: fill in texts and numbers here
    virtual void OnClose() {}  // called when it starts to close

    Ref<Node> BG;        // the panel; the child "popup" unless set
    Ref<Node> imgBlack;  // the veil; the child "veil" unless set

  private:
    friend UIPopup* OpenPopup(std::string_view name);
    Task PlayOpening();
    void FinishClosing();
    void FadeOutVeil();

    std::string templateName;
    bool hasOpened = false, isClosing = false;
    float veilOpacity = 1;  // while the popup is open
    Vec2 panelScale{1, 1};
};

// Opens a screen by name on top of all others, or brings it back to the top if it is already open. Returns null
// for the goal of a level, which is no UIPopup, and for an unknown name, which is logged as an error.
UIPopup* OpenPopup(std::string_view name);
template <class T>
T* OpenPopup(std::string_view name) {
    return dynamic_cast<T*>(OpenPopup(name));
}
bool IsKnownPopup(std::string_view name);  // false, and logged as an error, if there is no such screen
bool IsAnyPopupOpen();
UIPopup* TopPopup();  // null if none is open
