// Flies the picture of a reward to its counter, then deactivates it and puts it back for the next time. This
// also works while the game is paused. Only tests use it at present; the game calls FlyRewards instead.
#pragma once
#include <functional>

#include "platform/motion/Tween.h"

class CoinGemEffect : public Component {
  public:
    using DoneCallback = std::function<void()>;
    // Positions are on the canvas. `done` is called when the picture has arrived or faded out.
    void JumpEffect(Vec2 to, DoneCallback done = {});
    void JumpEffect(Vec2 via, Vec2 to, DoneCallback done = {});              // glides to `via`, then jumps
    void MoveWithSpeed(float seconds, Vec2 target, DoneCallback done = {});  // takes a duration, not a speed
    void FadEffect(float y, DoneCallback done = {});  // rises to this y in its parent and fades out

    void OnCreate() override;
    void OnDisable() override;

  private:
    void Restart();
    void AddJump(Tween tween, Vec2 to, DoneCallback done);
    DoneCallback DeactivateThen(DoneCallback done);

    Vec2 _localPosition, _localScale;  // stored on creation; restored after each flight
};
