// Moves numbers of a node over time:
//
//     Animate(plate).MoveTo(seat).Over(0.35f).Ease(Ease::OutBack).Then([this] { Served(); });
//     Animate(star).ScaleTo(1.2f).Over(0.1f).Next().ScaleTo(1).Over(0.1f);             // one after the other
//     Animate(halo).ScaleTo(1.08f).Over(0.5f).Loop(Forever, LoopKind::BackAndForth);
//
// A tween begins in the next step, from the values found then, and never completes inside the call that starts it;
// one of length 0 sets its end value and completes in the next step. It goes on while its node is hidden and dies
// with it. Two tweens may run on one value; the later writes last. Game time unless RealTime() is said.
// Describe it at once: a tween that runs can be stopped or finished, but not changed.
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

class Tween {  // a handle: copy it, keep it, forget it; an empty one may be stopped, too
  public:
    // What changes. Each of these begins a change of this stage; several run side by side.
    Tween& MoveTo(Vec2 at);  // Node::at, which counts from its anchor
    Tween& MoveToX(float x);
    Tween& MoveToY(float y);
    Tween& MoveBy(Vec2 way);
    Tween& MoveToCanvas(Vec2 place);  // a place on the canvas, whatever the parent is
    Tween& JumpTo(Vec2 at, float height, int jumps = 1);
    Tween& Along(std::vector<Vec2> points, bool smooth = true);  // from where it stands, at an even pace
    Tween& Along(std::string_view path);  // the points are the children of this node of the scene, on the canvas
    Tween& ScaleTo(float scale);
    Tween& ScaleTo(Vec2 scale);
    Tween& TurnTo(float degrees);  // the way the numbers say, beyond a full turn, too
    Tween& TurnBy(float degrees);
    Tween& ColourTo(Color colour);
    Tween& FadeTo(float alpha);       // of this node's own picture
    Tween& FadeAllTo(float opacity);  // of the node and all below it
    Tween& FillTo(float amount);      // of its Image
    Tween& Value(float from, float to, std::function<void(float)> each);

    // How, for the stage begun last.
    Tween& Over(float seconds);
    Tween& Delay(float seconds);  // that of the first stage is waited for once, however often it loops
    Tween& Ease(::Ease ease);
    Tween& Then(std::function<void()> done);  // this stage is done, in every round; after Loop: all rounds are

    // The next stage begins when all before it is done; on another node if one is named.
    Tween& Next();
    Tween& Next(Node& node);

    // For the whole. Each round begins with the same values; there and back are two rounds.
    Tween& Loop(int times, LoopKind kind = LoopKind::Restart);
    Tween& RealTime();
    Tween& Named(std::string_view name);  // for StopTweens

    bool IsRunning() const;
    void Stop();    // stays where it is; Then is not called
    void Finish();  // all end values now, Then is called

  private:
    friend Tween Animate(Node& node);
    int id = 0;
};

Tween Animate(Node& node);
void StopTweens(const Node& node, std::string_view name = {});  // all of the node, or those of the name
void FinishTweens(const Node& node, std::string_view name = {});
bool HasTweens(const Node& node);
