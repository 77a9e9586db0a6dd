// Every screen that opens over the game: its panel springs in while the veil behind it darkens; and it goes. A screen says
// what it is, never how it moves. It stands in content/templates/popups/NAME.json, is made when it opens and removed when
// it has closed. All of it runs in real time, so that it moves while the level stands still. Its buttons come in
// after it, all alike unless its panel has an EFPopupBtn that tells otherwise.
#pragma once
#include <functional>
#include <string_view>

#include "platform/scene/Component.h"

class UIPopup : public Component {
  public:
    virtual void ShowPopup(std::function<void()> callBack = {});  // called when the panel has arrived
    virtual void HidePopup();                                     // a second call does nothing
    void Dismiss();  // the player closes it, with the sound of that: "OnClick": "HidePopup", Esc
    bool HasArrived() const { return arrived; }  // lessons light nothing that still springs in
    bool IsClosing() const { return closing; }
    virtual bool StandsAlone() const { return false; }  // no other screen is seen below

    virtual void OnUncovered() {}  // another screen stood over it and has gone: the player may own more now

    std::function<void()> onShown;   // it has arrived
    std::function<void()> onClosed;  // it has gone; not when its scene ends

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  protected:
    virtual void OnShow() {}   // it begins to arrive: fill in its numbers
    virtual void OnClose() {}  // it begins to go

    Ref<Node> BG;        // the panel, "popup" unless named
    Ref<Node> imgBlack;  // the veil, "veil" unless named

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

// Opens a screen by name, on top of all that is open; one that is open already comes back to the top. None for the goal of a
// level, which is no UIPopup, and for a wrong name, which is an error in the log.
UIPopup* OpenPopup(std::string_view name);
template <class T>
T* OpenPopup(std::string_view name) {
    return dynamic_cast<T*>(OpenPopup(name));
}
bool HasPopup(std::string_view name);
bool IsAnyPopupOpen();
UIPopup* TopPopup();  // none if none is open
