// Touch, mouse and keyboard input. It comes from the window or from a test, and is handled the same way.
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

    // Events are handled in the next step.
    void Down(Vec2 position, int finger = 0);
    void Move(Vec2 position, int finger = 0);
    void Up(Vec2 position, int finger = 0);
    void Wheel(Vec2 position, float lines);
    void Type(const std::string& text);
    enum class Key { Back, Enter, Erase };
    void Press(Key key);

    TouchTarget* TopmostAt(Vec2 position) const;  // the one that would get a tap there
    bool IsDown(int finger = 0) const { return fingers.contains(finger); }
    std::vector<Pointer> AllDown() const;  // every finger on the screen

    std::function<void()> onBack;                                // the device's back button
    std::vector<std::function<void(const Pointer&)>> onAnyDown;  // click effects, the idle clock
    double lastDown = 0;                                         // real seconds
    Vec2 lastPosition;                                           // where that was
    Ref<TextInput> focusedInput;                                 // has the keyboard focus

    void CancelTouches();  // lifts all fingers without a click, when the scene changes or the window is hidden

  private:
    struct Finger {
        Pointer pointer;
        std::vector<Ref<TouchTarget>> targets;  // topmost first; more than one if taps pass through
        Ref<TouchTarget> dragTarget;
        bool hasMoved = false, holdReported = false;
    };
    Ref<TextInput> inputLeftByBack;  // gets the focus back on Enter

    void Step();
    void FingerDown(Vec2 position, int number);
    void FingerMoved(Finger& finger, Vec2 position);
    void FingerUp(int number, Vec2 position);
    void KeyPressed(Key key);
    std::vector<TouchTarget*> TargetsAt(Vec2 position) const;  // topmost first

    std::map<int, Finger> fingers;
    std::vector<std::function<void()>> events;
};

Input& TheInput();
