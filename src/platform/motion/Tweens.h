// Runs all tweens; Tween.h is the interface for the rest of the game. The tweens are kept in the order of their
// creation, so that the later of two tweens on the same value writes last. Callbacks may start, stop and finish any
// tween: new ones don't move the others in memory, and those that are over are erased only at the end of a step.
#pragma once
#include <cstdint>
#include <deque>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Vec2.h"
#include "platform/motion/Ease.h"
#include "platform/scene/Node.h"

namespace tween {
struct AnimatedValue {
    float* value;  // a member of the node or of one of its components
    float to;
    bool isRelative = false;  // until the segment begins, `to` is an offset from the start value
    float from = 0;           // the start value, known when the segment begins
};

// A move through several points, in jumps, or to a canvas position. Simple moves are AnimatedValues instead.
struct Path {
    std::vector<Vec2> points{};      // the first is the start
    std::vector<float> distances{};  // from the start to each point, along straight lines
    bool onCanvas = false;           // the points are canvas positions, not values of Node::position
    bool smooth = false;             // a curve through the points instead of straight lines
    float jumpHeight = 0;
    int jumpCount = 0;

    // `progress` (0 to 1) determines the jumps, which are not eased. `easedProgress` may overshoot.
    Vec2 PositionAt(float easedProgress, float progress) const;
};

struct CustomValue {  // a value that only a callback receives
    float from, to;
    std::function<void(float)> callback;
};

struct Segment {  // changes that run in parallel
    Ref<Node> node;
    float delay = 0, duration = 0;
    Ease ease = Ease::OutQuad;
    bool hasBegun = false;  // if true, the start values are known
    std::vector<AnimatedValue> values;
    std::vector<Path> paths;
    std::vector<CustomValue> customValues;
    std::vector<std::function<void()>> endCallbacks;
    int updateCount = 0;  // lets Update notice that a callback has called it again

    void Begin();
    void Update(float progress);  // 0 to 1, before easing
};

class Segments {  // a list whose first item is stored inline, because most tweens have no other
  public:
    explicit Segments(Node& node) { first.node = node; }
    void Add(Node& node) { others.emplace_back().node = node; }
    size_t Count() const { return 1 + others.size(); }
    Segment& operator[](size_t i) { return i == 0 ? first : others[i - 1]; }
    Segment& Last() { return others.empty() ? first : others.back(); }

  private:
    Segment first;
    std::vector<Segment> others;
};

struct RunningTween {
    int id;
    uint64_t createdInStep;  // Stage::stepCount at that time; the tween starts in the next step
    Segments segments;
    float segmentTime;            // seconds spent in the current segment, including its delay
    size_t current = 0;           // index of the current segment
    int roundsLeft = 1;           // including the current one; may be Forever
    bool isBackAndForth = false;  // every second round runs backwards
    bool isBackwards = false;     // in the current round
    bool usesRealTime = false, isOver = false;
    bool isLooped = false;                            // Loop() has been called, perhaps for a single round
    std::vector<std::function<void()>> endCallbacks;  // after all rounds
    std::string name;
};
}

class Tweens {
  public:
    Tweens();

    tween::RunningTween& Start(Node& node);
    tween::RunningTween* Find(int id);          // nullptr if it is over
    tween::RunningTween* FindEditable(int id);  // nullptr if it is over; throws if created in an earlier step
    void Finish(tween::RunningTween& tween);
    // Calls back for the tweens whose current segment animates the node. An empty name stands for all names.
    void ForEach(const Node& node, std::string_view name,
                 const std::function<void(tween::RunningTween&)>& callback);

  private:
    void Step();
    void Advance(tween::RunningTween& tween);
    void EndSegment(tween::RunningTween& tween);

    std::deque<tween::RunningTween> tweens;  // in order of id
    int lastId = 0;
    // While the callbacks of a segment run: how long before the end of this step the segment ended. Tweens that the
    // callbacks start are ahead by this time, so that a chain of tweens doesn't fall behind.
    float leftoverTime = 0;
};

Tweens& TheTweens();
