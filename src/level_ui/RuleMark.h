// The icon on the top bar for what the level forbids. When the rule is broken, the icon comes to the front
// with a short explanation, and a spotlight falls on the pan or bin where it happened. All of it runs in real
// time, because the level is paused.
#pragma once
#include <optional>

#include "platform/motion/Tween.h"
#include "platform/scene/Component.h"

class Shade;
class Text;

class RuleMark : public Component {
  public:
    void Finish();  // returns to the bar at once

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnDisable() override;

  private:
    void Break();
    Task ComeForward(float delay);

    Ref<Text> NoteIsfinish;
    Ref<Shade> cond;
    TaskHandle show;
    struct Home {
        Vec2 position, scale;
        int layer, order;
    };
    std::optional<Home> home;  // set while the icon is away from the bar
};
