// Every screen that opens over the game: springs in over a veil, and goes. A screen says what it is, never how it moves.
// It stands in content/templates/popups/NAME.json, is made when it opens and removed when it has closed. All of it runs in
// real time, so that it moves while the level stands still.
#pragma once
#include <functional>
#include <string_view>

#include "platform/scene/Component.h"

class UIPopup : public Component {
  public:
    void HidePopup();  // a second call does nothing; "OnClick": "HidePopup" works in every screen
    bool IsClosing() const { return closing; }

    std::function<void()> onShown;   // it has arrived
    std::function<void()> onClosed;  // it has gone; not when its scene ends
    std::string from;                // where the panel comes from: "" springs in, "above" drops in

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  protected:
    virtual void OnShow() {}   // it begins to arrive: fill in its numbers
    virtual void OnClose() {}  // it begins to go

    Ref<Node> BG;        // the panel, "popup" unless named
    Ref<Node> imgBlack;  // the veil, "veil" unless named

  private:
    bool closing = false;
    float veil = 1;
    Vec2 rest, restScale{1, 1};
};

// Opens a screen by name, on top of all that is open. None if the game has no such screen (yet): then the caller goes on
// as if it had been closed.
UIPopup* OpenPopup(std::string_view name);
template <class T>
T* OpenPopup(std::string_view name) {
    return dynamic_cast<T*>(OpenPopup(name));
}
bool HasPopup(std::string_view name);
bool IsAnyPopupOpen();
