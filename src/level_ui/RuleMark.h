// The icon on the top bar for the rule of the level. When the rule is broken, the icon comes to the front
// with a short explanation, and a spotlight falls on the pan or bin where it happened. Everything runs in
// real time, because the level is paused.
#pragma once
#include <optional>

#include "platform/motion/Tween.h"
#include "platform/scene/Component.h"

class Shade;
class Text;

class RuleMark : public Component {
  public:
    void Finish();  // puts the icon back on the bar at once

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnDisable() override;

  private:
    void ShowBrokenRule();
    Task ComeForward(float delay);

    Ref<Text> NoteIsfinish;
    Ref<Shade> cond;
    TaskHandle animation;
    struct BarState {
        Vec2 position, scale;
        int layer, order;
    };
    std::optional<BarState> onBar;  // how the icon was on the bar; set while it is at the front
};
