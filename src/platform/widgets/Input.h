// Receives touch, mouse and keyboard events from the window or a test. Passes touches to the touch targets that they
// hit, and keys to the text field with the focus. The mouse counts as finger 0.
#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "platform/base/Ref.h"
#include "platform/base/Vec2.h"
#include "platform/widgets/TouchTarget.h"

class TextInput;

class Input {
  public:
    Input();

    // These functions report events, which are handled in the next step.
    void Down(Vec2 position, int finger = 0);
    void Move(Vec2 position, int finger = 0);
    void Up(Vec2 position, int finger = 0);
    void Wheel(Vec2 position, Vec2 lines);  // positive: towards the beginning of a list
    void Type(const std::string& text, bool isFinished = true);
    enum class Key { Back, Enter, Backspace };  // Back: Esc, or the back button of a phone
    void Press(Key key);

    TouchTarget* TopmostTargetAt(Vec2 position) const;  // what a tap at this position would hit, or nullptr
    bool IsDown() const { return !fingers.empty(); }    // any finger, or the mouse button
    std::vector<Pointer> ActivePointers() const;        // one for each finger that touches the screen

    std::function<void()> onBack;  // called for Key::Back, unless a text field has the focus
    std::vector<std::function<void(const Pointer&)>> onAnyDown;  // called when a finger goes down anywhere
    double lastDownTime = 0;                                     // Stage::realTime of the last touch
    Vec2 lastDownPosition;                                       // of the last touch
    Ref<TouchTarget> lastDownTarget;                             // the topmost one that the last touch hit
    // True while a target handles a tap of a player who keeps tapping the same place. If a button appears there, they
    // press it without having seen it, so such a tap buys nothing and starts no ad. Earlier taps that were meant for the
    // same button, but missed it or came too early, don't count.
    bool isStrayTap = false;
    Ref<TextInput> focusedInput;  // the text field with the keyboard focus

    void CancelTouches();  // lifts all fingers without a tap, for example when the player turns to another window

  private:
    struct Tap {
        Vec2 position;
        double time = 0;          // Stage::realTime when the finger was lifted
        Ref<TouchTarget> missed;  // the button that the tap was meant for but didn't reach
    };
    struct Finger {
        Pointer pointer;
        std::vector<Ref<TouchTarget>> targets;  // hit when it went down, topmost first; in a drag, only `dragTarget`
        Ref<TouchTarget> dragTarget;            // the one that handles the drag, if any
        Tap tap;                                // unless this becomes a drag
        bool isStray = false;                   // see isStrayTap
        bool hasMovedFar = false;               // far enough for a drag
        bool holdReported = false;              // OnHeld has been called
    };
    Ref<TextInput> inputToRefocus;  // the text field that lost the focus by Key::Back; Enter still submits it

    void Step();  // called in each step of the stage
    // `number` identifies the finger, as `finger` does in Down.
    void FingerDown(Vec2 position, int number);
    void CheckForStrayTap(Finger& finger);
    void FingerMoved(Finger& finger, Vec2 position);
    void FingerUp(int number, Vec2 position);
    static void Release(const Finger& finger);  // lifts the finger without a tap
    void KeyPressed(Key key);
    std::vector<TouchTarget*> TargetsAt(Vec2 position) const;  // topmost first

    std::map<int, Finger> fingers;
    std::vector<Tap> recentTaps;
    std::vector<std::function<void()>> pendingEvents;
};

Input& TheInput();
