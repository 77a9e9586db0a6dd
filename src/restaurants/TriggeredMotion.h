// The base of decorations that move only when something sets them off: a lamp when guests come in, a bell when an
// order is complete, a door while somebody walks through.
#pragma once
#include <span>
#include <string_view>

#include "platform/scene/Component.h"

enum class MotionTrigger { Itself, Arrivals, Orders, Cooked, Passers };  // Itself: moves all the time
std::span<const std::string_view> NamesOf(MotionTrigger);

class TriggeredMotion : public Component {
  public:
    MotionTrigger by = MotionTrigger::Itself;
    Vec2 way;           // where guests pass it
    float lasts = 0.5;  // seconds it keeps moving

    void Fields(FieldList& f) override;
    void OnStart() override;
    void OnUpdate() override;

  protected:
    bool IsTriggered() const { return by == MotionTrigger::Itself || left > 0; }

  private:
    bool SomebodyPasses() const;
    float left = 0;
};
