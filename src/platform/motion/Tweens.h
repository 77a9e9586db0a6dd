// All tweens that run; Tween.h is how the game describes one. They stand in the order they began, so that the later of
// two on one value writes last. Once one runs its description stays as it is: callbacks may do what they like, and a step
// allocates nothing.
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
struct Number {  // of the node, on its way
    float* value;
    float to;
    bool counted = false;  // `to` counts from where it sets out
    float from = 0;
};

struct Way {                       // of a place that takes more than two numbers
    std::vector<Vec2> points{};    // it sets out at the first
    std::vector<float> reached{};  // how far each is from there
    bool onCanvas = false;         // else inside the parent, like Node::at
    bool smooth = false;
    float height = 0;  // of its jumps
    int jumps = 0;

    Vec2 At(float part, float time) const;
};

struct Told {  // a number that only the game knows
    float from, to;
    std::function<void(float)> each;
};

struct Leg {  // what changes side by side; a stage of the tween
    Ref<Node> node;
    float delay = 0, length = 0;
    Ease ease = Ease::OutQuad;
    bool begun = false;  // it is known where everything sets out
    std::vector<Number> numbers;
    std::vector<Way> ways;
    std::vector<Told> told;
    std::vector<std::function<void()>> then;
    int shows = 0;

    void Begin();
    void Show(float time);  // 0 to 1
};

class Legs {  // the first lies here: most tweens have no other, and each step looks at it
  public:
    explicit Legs(Node& node) { first.node = node; }
    void Add(Node& node) { more.emplace_back().node = node; }
    size_t Count() const { return 1 + more.size(); }
    Leg& operator[](size_t i) { return i == 0 ? first : more[i - 1]; }
    Leg& Last() { return more.empty() ? first : more.back(); }

  private:
    Leg first;
    std::vector<Leg> more;
};

struct Running {
    int id;
    uint64_t since;  // the step in which it was described
    Legs legs;
    float time;     // in the leg that runs
    size_t at = 0;  // which one that is
    int rounds = 1;
    bool comesBack = false;  // every second round backwards
    bool backwards = false, inRealTime = false, looped = false, over = false;
    std::vector<std::function<void()>> then;  // after all rounds
    std::string name;
};
}

class Tweens {
  public:
    Tweens();

    tween::Running& Start(Node& node);
    tween::Running* Find(int id);      // none if it is over
    tween::Running* Describe(int id);  // none if it is over; throws if it runs
    void Finish(tween::Running& one);
    void Each(const Node& node, std::string_view name, const std::function<void(tween::Running&)>& call);

  private:
    void Step();
    void Advance(tween::Running& one);
    void EndLeg(tween::Running& one);

    std::deque<tween::Running> all;  // by rising id
    int lastId = 0;
    float spare = 0;  // of the step, when a tween just ended: those begun by its end take it over
};

Tweens& TheTweens();
