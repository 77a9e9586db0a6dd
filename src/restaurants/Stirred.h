// The base of decorations that move only when something sets them off: a lamp when guests come in, a bell when an
// order is complete, a door while somebody walks through.
#pragma once
#include <span>
#include <string_view>

#include "platform/scene/Component.h"

enum class StirredBy { Itself, Arrivals, Orders, Cooked, Passers };  // Itself: moves all the time
std::span<const std::string_view> NamesOf(StirredBy);

class Stirred : public Component {
  public:
    StirredBy by = StirredBy::Itself;
    Vec2 way;           // where guests pass it
    float lasts = 0.5;  // seconds it keeps moving

    void Fields(FieldList& f) override;
    void OnStart() override;
    void OnUpdate() override;

  protected:
    bool IsStirred() const { return by == StirredBy::Itself || left > 0; }

  private:
    bool SomebodyPasses() const;
    float left = 0;
};
