// Fingers and mouse, from the window or from a test: both go through here.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "platform/base/Vec2.h"
#include "platform/widgets/Touch.h"

class Input {
  public:
    // Events wait for the next step.
    void Down(Vec2 place, int finger = 0);
    void Move(Vec2 place, int finger = 0);
    void Up(Vec2 place, int finger = 0);
    void Wheel(Vec2 place, float lines);
    void Type(const std::string& text);
    enum class Key { Back, Enter, Erase };
    void Press(Key key);

    Touch* TopmostAt(Vec2 place) const;  // who would get a tap there
    bool IsOverInterface(Vec2 place) const;

    // Taps that pass only inside this hole (a lesson); everywhere else they end. Empty: no such veil.
    std::function<bool(Vec2 place)> gate;
    std::function<void()> onBack;                    // the device's back button
    std::vector<std::function<void(const Pointer&)>> onAnyDown;  // click effects, the idle clock

    void Step();

  private:
    struct Event;
    std::vector<Event> events;
};

Input& TheInput();
