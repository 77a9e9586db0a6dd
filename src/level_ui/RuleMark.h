// The icon on the top bar for the rule of the level. When the rule is broken, the screen darkens, and the icon comes
// to the front with a short explanation. If food was burnt or thrown away, a spotlight shows the pan or the bin.
// The animation runs in real time, so Stage::timeScale can't slow or stop it.
#pragma once
#include <optional>

#include "platform/motion/Tween.h"
#include "platform/scene/Component.h"

class Shade;
class Text;

class RuleMark : public Component {
  public:
    void Finish();  // ends the animation early and puts the icon back on the bar

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnDisable() override;

  private:
    void ShowBrokenRule();
    Task ShowAtFront(float delay);  // starts after `delay` seconds; ends with the icon back on the bar

    Ref<Text> NoteIsfinish;  // the explanation
    Ref<Shade> cond;         // the spotlight: a dark veil, with a hole for the pan or bin
    TaskHandle animation;
    struct BarState {
        Vec2 position, scale;
        int layer, order;
    };
    std::optional<BarState> savedBarState;  // to put the icon back; only set while it is at the front
};
