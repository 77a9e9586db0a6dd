// The base of decorations that may wait for a trigger before they move: a lamp swings when guests come in, a bell
// when an order is complete, a door opens while somebody walks through.
#pragma once
#include <span>
#include <string_view>

#include "platform/scene/Component.h"

enum class MotionTrigger {
    Always,    // moves all the time
    Arrivals,  // a guest reaches the entrance
    Orders,    // a guest has been served everything
    Cooked,    // food is done
    Passers    // a guest walks through `doorway`; people in the street (PassersBy.h) don't count
};
std::span<const std::string_view> NamesOf(MotionTrigger);  // the names in scene files

class TriggeredMotion : public Component {
  public:
    MotionTrigger trigger = MotionTrigger::Always;
    Vec2 doorway;               // centre of the doorway, only for Passers
    float activeSeconds = 0.5;  // how long IsTriggered() stays true after a trigger

    void Fields(FieldList& f) override;
    void OnStart() override;
    void OnUpdate() override;

  protected:
    bool IsTriggered() const { return trigger == MotionTrigger::Always || activeSecondsLeft > 0; }

  private:
    bool IsAnyonePassing() const;
    float activeSecondsLeft = 0;
};
