// Animates values of a node over time:
//
//     Animate(plate).MoveTo(seat).Over(0.35f).Ease(Ease::OutBack).Then([this] { Served(); });
//     Animate(star).ScaleTo(1.2f).Over(0.1f).Next().ScaleTo(1).Over(0.1f);             // one after the other
//     Animate(halo).ScaleTo(1.08f).Over(0.5f).Loop(Forever, LoopKind::BackAndForth);
//
// A tween starts in the next step and consists of one or more segments, which run one after the other. A segment
// starts from the values that it finds at the end of its delay. A tween of length 0 sets its end value and completes
// in the next step. Tweens continue while their node is inactive and end when it is removed. Two tweens may change
// the same value; the one created later writes last. Tweens use game time unless RealTime() is called.
//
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

class Tween {  // only a handle: it can be copied, and the tween runs on without it
  public:
    // What changes. Each call adds a change to the current segment, which is the one added last. The changes of a
    // segment run in parallel.
    Tween& MoveTo(Vec2 position);  // Node::position, relative to the node's anchor
    Tween& MoveToX(float x);
    Tween& MoveToY(float y);
    Tween& MoveBy(Vec2 offset);
    Tween& MoveToCanvas(Vec2 position);                         // in canvas coordinates
    Tween& JumpTo(Vec2 position, float height, int jumps = 1);  // like MoveTo, but in arcs of this height
    // Moves from the current position through these points, which are relative to the anchor, as in MoveTo. The
    // ease applies to the whole path, not to each part. `smooth` rounds the corners.
    Tween& MoveAlong(std::vector<Vec2> points, bool smooth = true);
    Tween& ScaleTo(float scale);
    Tween& ScaleTo(Vec2 scale);
    Tween& TurnTo(float degrees);  // may exceed a full turn; doesn't look for the shortest way
    Tween& TurnBy(float degrees);
    Tween& ColourTo(Color colour);    // Node::colour, including its alpha
    Tween& FadeTo(float alpha);       // only this node's own picture or text
    Tween& FadeAllTo(float opacity);  // the node and everything below it
    Tween& FillTo(float amount);      // Image::fillAmount
    Tween& Value(float from, float to, std::function<void(float)> callback);  // calls back with each value

    // How it changes. These apply to the current segment.
    Tween& Over(float seconds);  // 0 if this is not called
    Tween& Delay(float seconds);  // before the segment; the first segment's delay applies only to the first round
    Tween& Ease(::Ease ease);  // Ease::OutQuad if this is not called
    // Called at the end of the segment, in every round. If added after Loop(), called once, after all rounds.
    Tween& Then(std::function<void()> callback);

    // Adds a segment that begins when the previous one has ended. It can animate another node.
    Tween& Next();
    Tween& Next(Node& node);

    // These apply to the whole tween. Loop sets the total number of rounds. With LoopKind::Restart, each round
    // begins with the same values. With BackAndForth, there and back are two rounds.
    Tween& Loop(int times, LoopKind kind = LoopKind::Restart);
    Tween& RealTime();
    Tween& Named(std::string_view name);  // for StopTweens and FinishTweens

    bool IsRunning() const;
    void Stop();  // keeps the current values and doesn't call the callbacks of Then

  private:
    friend Tween Animate(Node& node);
    enum Mode { Absolute, Relative };  // whether `to` is a value, or an offset from the start value
    // `pointerToValue` takes the node and returns a pointer to the value that the tween changes.
    Tween& Change(auto pointerToValue, auto to, Mode mode = Absolute);

    int id = 0;
};

Tween Animate(Node& node);
// These apply to the tweens whose current segment animates the node: to all of them, or only those with this name.
void StopTweens(const Node& node, std::string_view name = {});
// Immediately sets all end values (start values if the last round runs backwards) and calls the remaining callbacks
// of Then.
void FinishTweens(const Node& node, std::string_view name = {});
bool HasTweens(const Node& node, std::string_view name = {});
