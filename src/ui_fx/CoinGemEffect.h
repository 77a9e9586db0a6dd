// The picture of a prize inside a screen that flies to where the prize goes, and lies at its old place again, hidden, for the
// next time. All in real time. No scene uses it now: prizes fly by FlyRewards, which leaves the picture where it is.
#pragma once
#include <functional>

#include "platform/motion/Tween.h"

class CoinGemEffect : public Component {
  public:
    using Done = std::function<void()>;
    void JumpEffect(Vec2 to, Done done = {});             // places on the canvas
    void JumpEffect(Vec2 over, Vec2 to, Done done = {});  // first to `over`, and on from there
    void MoveWithSpeed(float seconds, Vec2 target, Done done = {});
    void FadEffect(float y, Done done = {});  // rises to this height inside its parent and vanishes

    void OnCreate() override;
    void OnDisable() override;

  private:
    void Begin();
    void Jump(Tween tween, Vec2 to, Done done);
    Done End(Done done);

    Vec2 _localPosition, _localScale;
};
