// Flies the picture of a reward to where the reward goes, then hides it and puts it back for the next time.
// Runs in real time. Scene files may use it, but none does at present: FlyRewards flies copies and leaves
// the picture in place.
#pragma once
#include <functional>

#include "platform/motion/Tween.h"

class CoinGemEffect : public Component {
  public:
    using Done = std::function<void()>;
    // All positions are on the canvas.
    void JumpEffect(Vec2 to, Done done = {});
    void JumpEffect(Vec2 via, Vec2 to, Done done = {});
    void MoveWithSpeed(float seconds, Vec2 target, Done done = {});
    void FadEffect(float y, Done done = {});  // rises to this y in its parent and fades out

    void OnCreate() override;
    void OnDisable() override;

  private:
    void Begin();
    void Jump(Tween tween, Vec2 to, Done done);
    Done HideThen(Done done);

    Vec2 _localPosition, _localScale;
};
