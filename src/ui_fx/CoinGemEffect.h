// Lets the picture of a reward in a screen fly to where the reward goes, then hides it and puts it back for the next time. Runs
// in real time. No scene uses it at present: FlyRewards does this now and leaves the picture where it is.
#pragma once
#include <functional>

#include "platform/motion/Tween.h"

class CoinGemEffect : public Component {
  public:
    using Done = std::function<void()>;
    void JumpEffect(Vec2 to, Done done = {});             // positions on the canvas
    void JumpEffect(Vec2 over, Vec2 to, Done done = {});  // by way of `over`
    void MoveWithSpeed(float seconds, Vec2 target, Done done = {});
    void FadEffect(float y, Done done = {});  // rises to this height in its parent and fades out

    void OnCreate() override;
    void OnDisable() override;

  private:
    void Begin();
    void Jump(Tween tween, Vec2 to, Done done);
    Done End(Done done);

    Vec2 _localPosition, _localScale;
};
