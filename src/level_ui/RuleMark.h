// The mark on the top bar of what the level forbids. When the rule breaks it comes to the front with a word on what went
// wrong, and the light falls on the pan or bin where it happened. All of it in real time: the level stands still.
#pragma once
#include <optional>

#include "platform/motion/Tween.h"
#include "platform/scene/Component.h"

class Shade;
class Text;

class RuleMark : public Component {
  public:
    void Finish();  // back in its place at once

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnDisable() override;

  private:
    void Break();
    Task ComeForward(float after);

    Ref<Text> NoteIsfinish;
    Ref<Shade> cond;
    TaskHandle show;
    struct Home {
        Vec2 at, scale;
        int layer, order;
    };
    std::optional<Home> home;  // while it is away
};
