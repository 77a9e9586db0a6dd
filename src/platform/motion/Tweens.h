// All running tweens. The game describes them with Tween.h. They are kept in the order of their creation, so
// that the later of two tweens on the same value writes last. A tween's description doesn't change while it
// runs, so callbacks may do anything, and a step allocates no memory.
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
struct Number {  // a value of the node that is being animated
    float* value;
    float to;
    bool isRelative = false;  // `to` is relative to the start value
    float from = 0;
};

struct Path {  // a path of the node, for moves that are more than a straight line inside the parent
    std::vector<Vec2> points{};    // the first is the start
    std::vector<float> reached{};  // distance from the start to each point
    bool onCanvas = false;         // otherwise relative to the parent, like Node::position
    bool smooth = false;
    float height = 0;  // of each jump
    int jumps = 0;

    Vec2 At(float fraction, float time) const;
};

struct CustomValue {  // a value that only a callback receives
    float from, to;
    std::function<void(float)> each;
};

struct Segment {  // a stage of the tween: changes that run in parallel
    Ref<Node> node;
    float delay = 0, length = 0;
    Ease ease = Ease::OutQuad;
    bool begun = false;  // the start values are known
    std::vector<Number> numbers;
    std::vector<Path> paths;
    std::vector<CustomValue> customValues;
    std::vector<std::function<void()>> then;
    int shows = 0;

    void Begin();
    void Show(float time);  // 0 to 1
};

class Segments {  // the first is stored inline: most tweens have no other, and each step reads it
  public:
    explicit Segments(Node& node) { first.node = node; }
    void Add(Node& node) { more.emplace_back().node = node; }
    size_t Count() const { return 1 + more.size(); }
    Segment& operator[](size_t i) { return i == 0 ? first : more[i - 1]; }
    Segment& Last() { return more.empty() ? first : more.back(); }

  private:
    Segment first;
    std::vector<Segment> more;
};

struct Running {
    int id;
    uint64_t since;  // the step in which it was created
    Segments segments;
    float time;          // in the current stage
    size_t segment = 0;  // index of the current stage
    int rounds = 1;
    bool comesBack = false;  // every second round runs backwards
    bool backwards = false, inRealTime = false, looped = false, over = false;
    std::vector<std::function<void()>> then;  // after all rounds
    std::string name;
};
}

class Tweens {
  public:
    Tweens();

    tween::Running& Start(Node& node);
    tween::Running* Find(int id);      // nullptr if it is over
    tween::Running* Describe(int id);  // nullptr if it is over; throws if it already runs
    void Finish(tween::Running& running);
    void Each(const Node& node, std::string_view name, const std::function<void(tween::Running&)>& call);

  private:
    void Step();
    void Advance(tween::Running& running);
    void EndSegment(tween::Running& running);

    std::deque<tween::Running> all;  // in order of id
    int lastId = 0;
    float spare = 0;  // time left in the step when a tween ended; tweens started by its callbacks use it
};

Tweens& TheTweens();
