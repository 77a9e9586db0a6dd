#include "platform/motion/Tween.h"

#include "platform/motion/Tweens.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Image.h"

using tween::Leg;
using tween::Running;
using tween::Way;

namespace {
// The stage being described; nullptr if the tween is over or its node is gone.
Leg* LastLeg(int id) {
    Running* one = TheTweens().Describe(id);
    return one && one->legs.Last().node ? &one->legs.Last() : nullptr;
}

enum Counted { FromNothing, FromWhereItStands };
void Add(Leg& leg, float* value, float to, Counted counted) {
    leg.numbers.push_back({value, to, counted == FromWhereItStands});
}
void Add(Leg& leg, Vec2* value, Vec2 to, Counted counted) {
    Add(leg, &value->x, to.x, counted);
    Add(leg, &value->y, to.y, counted);
}
void Add(Leg& leg, Color* value, Color to, Counted counted) {
    Add(leg, &value->r, to.r, counted);
    Add(leg, &value->g, to.g, counted);
    Add(leg, &value->b, to.b, counted);
    Add(leg, &value->a, to.a, counted);
}

template <class Value, class To>
void Change(int id, Value&& value, To to, Counted counted = FromNothing) {
    if (Leg* leg = LastLeg(id)) Add(*leg, value(*leg->node), to, counted);
}

void Go(int id, Way way) {
    Leg* leg = LastLeg(id);
    if (!leg || way.points.empty()) return;
    way.points.insert(way.points.begin(), Vec2{});  // the start, which Leg::Begin fills in
    way.reached.resize(way.points.size());
    leg->ways.push_back(std::move(way));
}
}

Tween Animate(Node& node) {
    Tween tween;
    tween.id = TheTweens().Start(node).id;
    return tween;
}

// clang-format off
Tween& Tween::MoveTo(Vec2 at) { return Change(id, [](Node& n) { return &n.at; }, at), *this; }
Tween& Tween::MoveToX(float x) { return Change(id, [](Node& n) { return &n.at.x; }, x), *this; }
Tween& Tween::MoveToY(float y) { return Change(id, [](Node& n) { return &n.at.y; }, y), *this; }
Tween& Tween::MoveBy(Vec2 way) { return Change(id, [](Node& n) { return &n.at; }, way, FromWhereItStands), *this; }
Tween& Tween::ScaleTo(float scale) { return ScaleTo({scale, scale}); }
Tween& Tween::ScaleTo(Vec2 scale) { return Change(id, [](Node& n) { return &n.scale; }, scale), *this; }
Tween& Tween::TurnTo(float degrees) { return Change(id, [](Node& n) { return &n.rotation; }, degrees), *this; }
Tween& Tween::TurnBy(float degrees) { return Change(id, [](Node& n) { return &n.rotation; }, degrees, FromWhereItStands), *this; }
Tween& Tween::ColourTo(Color colour) { return Change(id, [](Node& n) { return &n.colour; }, colour), *this; }
Tween& Tween::FadeTo(float alpha) { return Change(id, [](Node& n) { return &n.colour.a; }, alpha), *this; }
Tween& Tween::FadeAllTo(float opacity) { return Change(id, [](Node& n) { return &n.opacity; }, opacity), *this; }
// clang-format on

Tween& Tween::FillTo(float amount) {
    auto fill = [](Node& node) {
        auto* image = node.Get<Image>();
        return image ? &image->amount : throw std::logic_error(node.Path() + " has no Image to fill");
    };
    return Change(id, fill, amount), *this;
}

Tween& Tween::MoveToCanvas(Vec2 place) { return Go(id, {.points = {place}, .onCanvas = true}), *this; }
Tween& Tween::JumpTo(Vec2 at, float height, int jumps) {
    return Go(id, {.points = {at}, .height = height, .jumps = jumps}), *this;
}
Tween& Tween::Along(std::vector<Vec2> points, bool smooth) {
    return Go(id, {.points = std::move(points), .smooth = smooth}), *this;
}
Tween& Tween::Along(std::string_view path) {
    Node* way = TheStage().Find(path);
    if (!way) throw std::runtime_error("there is no path " + std::string(path));
    std::vector<Vec2> points;
    for (Node* point : way->Children()) points.push_back(point->PlaceOnCanvas());
    return Go(id, {.points = std::move(points), .onCanvas = true, .smooth = true}), *this;
}

Tween& Tween::Value(float from, float to, std::function<void(float)> each) {
    Leg* leg = LastLeg(id);
    if (leg && each) leg->told.push_back({from, to, std::move(each)});
    return *this;
}

Tween& Tween::Over(float seconds) {
    if (Leg* leg = LastLeg(id)) leg->length = std::max(0.0f, seconds);
    return *this;
}
Tween& Tween::Delay(float seconds) {
    if (Leg* leg = LastLeg(id)) leg->delay = std::max(0.0f, seconds);
    return *this;
}
Tween& Tween::Ease(::Ease ease) {
    if (Leg* leg = LastLeg(id)) leg->ease = ease;
    return *this;
}
Tween& Tween::Then(std::function<void()> done) {
    Running* one = TheTweens().Describe(id);
    if (one && done)  // callers may pass on an empty function
        (one->looped ? one->then : one->legs.Last().then).push_back(std::move(done));
    return *this;
}

Tween& Tween::Next() {
    Leg* leg = LastLeg(id);
    return leg ? Next(*leg->node) : *this;
}
Tween& Tween::Next(Node& node) {
    if (Running* one = TheTweens().Describe(id)) one->legs.Add(node);
    return *this;
}

Tween& Tween::Loop(int times, LoopKind kind) {
    if (Running* one = TheTweens().Describe(id))
        one->looped = true, one->rounds = times == Forever ? Forever : std::max(1, times),
        one->comesBack = kind == LoopKind::BackAndForth;
    return *this;
}
Tween& Tween::RealTime() {
    if (Running* one = TheTweens().Describe(id)) one->inRealTime = true;
    return *this;
}
Tween& Tween::Named(std::string_view name) {
    if (Running* one = TheTweens().Describe(id)) one->name = name;
    return *this;
}

bool Tween::IsRunning() const { return TheTweens().Find(id) != nullptr; }
void Tween::Stop() {
    if (Running* one = TheTweens().Find(id)) one->over = true;
}
void Tween::Finish() {
    if (Running* one = TheTweens().Find(id)) TheTweens().Finish(*one);
}

void StopTweens(const Node& node, std::string_view name) {
    TheTweens().Each(node, name, [](Running& one) { one.over = true; });
}
void FinishTweens(const Node& node, std::string_view name) {
    TheTweens().Each(node, name, [](Running& one) { TheTweens().Finish(one); });
}
bool HasTweens(const Node& node) {
    bool any = false;
    TheTweens().Each(node, {}, [&](Running&) { any = true; });
    return any;
}
