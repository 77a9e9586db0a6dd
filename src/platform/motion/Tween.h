// Animates values of a node over time:
//
//     Animate(plate).MoveTo(seat).Over(0.35f).Ease(Ease::OutBack).Then([this] { Served(); });
//     Animate(star).ScaleTo(1.2f).Over(0.1f).Next().ScaleTo(1).Over(0.1f);             // one after the other
//     Animate(halo).ScaleTo(1.08f).Over(0.5f).Loop(Forever, LoopKind::BackAndForth);
//
// A tween starts in the next step, from the values at that time, and never ends inside the call that creates
// it. A tween of length 0 sets its end value and completes in the next step. Tweens continue while their node
// is hidden and end when it is removed. Two tweens may change the same value; the later one writes last.
// Tweens use game time unless RealTime() is called.
// Describe a tween completely when you create it: once it runs, it can be stopped or finished, but not changed.
#pragma once
#include <functional>
#include <string_view>
#include <vector>

#include "platform/base/Color.h"
#include "platform/base/Vec2.h"
#include "platform/motion/Ease.h"
#include "platform/scene/Node.h"

inline constexpr int Forever = -1;
enum class LoopKind { Restart, BackAndForth };

class Tween {  // a handle: copy or drop it freely; an empty one can be stopped, too
  public:
    // What to change. Each call adds a change to the current stage. The changes of a stage run in parallel.
    Tween& MoveTo(Vec2 position);  // Node::position, relative to the node's anchor
    Tween& MoveToX(float x);
    Tween& MoveToY(float y);
    Tween& MoveBy(Vec2 offset);
    Tween& MoveToCanvas(Vec2 position);  // a position on the canvas, whatever the parent is
    Tween& JumpTo(Vec2 position, float height, int jumps = 1);
    Tween& Along(std::vector<Vec2> points, bool smooth = true);  // from where it is, at constant speed
    Tween& Along(std::string_view path);  // along the children of this node of the scene
    Tween& ScaleTo(float scale);
    Tween& ScaleTo(Vec2 scale);
    Tween& TurnTo(float degrees);  // by value, not the shortest way; may exceed a full turn
    Tween& TurnBy(float degrees);
    Tween& ColourTo(Color colour);
    Tween& FadeTo(float alpha);       // only this node's own picture or text
    Tween& FadeAllTo(float opacity);  // the node and everything below it
    Tween& FillTo(float amount);      // `amount` of its Image
    Tween& Value(float from, float to, std::function<void(float)> each);

    // How to change it; for the current stage.
    Tween& Over(float seconds);
    Tween& Delay(float seconds);  // the first stage's delay applies only once, not in every round
    Tween& Ease(::Ease ease);
    // Called at the end of this stage, in every round. After Loop(): called once, after all rounds.
    Tween& Then(std::function<void()> done);

    // Adds a stage that begins when the previous one has ended. It can animate another node.
    Tween& Next();
    Tween& Next(Node& node);

    // For the whole tween. Each round begins with the same values. With BackAndForth, there and back are two rounds.
    Tween& Loop(int times, LoopKind kind = LoopKind::Restart);
    Tween& RealTime();
    Tween& Named(std::string_view name);  // for StopTweens and FinishTweens

    bool IsRunning() const;
    void Stop();    // keeps the current values; Then is not called
    void Finish();  // sets all end values now; Then is called

  private:
    friend Tween Animate(Node& node);
    int id = 0;
};

Tween Animate(Node& node);
void StopTweens(const Node& node, std::string_view name = {});  // all of the node, or those with this name
void FinishTweens(const Node& node, std::string_view name = {});
bool HasTweens(const Node& node);
