#include "platform/motion/Tween.h"

#include "platform/motion/Tweens.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Image.h"

using tween::Path;
using tween::Running;
using tween::Segment;

namespace {
// The stage being described; nullptr if the tween is over or its node is gone.
Segment* LastSegment(int id) {
    Running* running = TheTweens().Describe(id);
    return running && running->segments.Last().node ? &running->segments.Last() : nullptr;
}

enum Base { Absolute, Relative };
void Add(Segment& segment, float* value, float to, Base base) {
    segment.numbers.push_back({value, to, base == Relative});
}
void Add(Segment& segment, Vec2* value, Vec2 to, Base base) {
    Add(segment, &value->x, to.x, base);
    Add(segment, &value->y, to.y, base);
}
void Add(Segment& segment, Color* value, Color to, Base base) {
    Add(segment, &value->r, to.r, base);
    Add(segment, &value->g, to.g, base);
    Add(segment, &value->b, to.b, base);
    Add(segment, &value->a, to.a, base);
}

template <class Value, class To>
void Change(int id, Value&& value, To to, Base base = Absolute) {
    if (Segment* segment = LastSegment(id)) Add(*segment, value(*segment->node), to, base);
}

void AddPath(int id, Path path) {
    Segment* segment = LastSegment(id);
    if (!segment || path.points.empty()) return;
    path.points.insert(path.points.begin(), Vec2{});  // the start, known when the stage begins
    path.reached.resize(path.points.size());
    segment->paths.push_back(std::move(path));
}
}

Tween Animate(Node& node) {
    Tween tween;
    tween.id = TheTweens().Start(node).id;
    return tween;
}

// clang-format off
Tween& Tween::MoveTo(Vec2 position) { return Change(id, [](Node& n) { return &n.position; }, position), *this; }
Tween& Tween::MoveToX(float x) { return Change(id, [](Node& n) { return &n.position.x; }, x), *this; }
Tween& Tween::MoveToY(float y) { return Change(id, [](Node& n) { return &n.position.y; }, y), *this; }
Tween& Tween::MoveBy(Vec2 offset) { return Change(id, [](Node& n) { return &n.position; }, offset, Relative), *this; }
Tween& Tween::ScaleTo(float scale) { return ScaleTo({scale, scale}); }
Tween& Tween::ScaleTo(Vec2 scale) { return Change(id, [](Node& n) { return &n.scale; }, scale), *this; }
Tween& Tween::TurnTo(float degrees) { return Change(id, [](Node& n) { return &n.rotation; }, degrees), *this; }
Tween& Tween::TurnBy(float degrees) { return Change(id, [](Node& n) { return &n.rotation; }, degrees, Relative), *this; }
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

Tween& Tween::MoveToCanvas(Vec2 position) {
    return AddPath(id, {.points = {position}, .onCanvas = true}), *this;
}
Tween& Tween::JumpTo(Vec2 position, float height, int jumps) {
    return AddPath(id, {.points = {position}, .height = height, .jumps = jumps}), *this;
}
Tween& Tween::Along(std::vector<Vec2> points, bool smooth) {
    return AddPath(id, {.points = std::move(points), .smooth = smooth}), *this;
}
Tween& Tween::Along(std::string_view path) {
    Node* pathNode = TheStage().Find(path);
    if (!pathNode) throw std::runtime_error("there is no path " + std::string(path));
    std::vector<Vec2> points;
    for (Node* point : pathNode->Children()) points.push_back(point->CanvasPosition());
    return AddPath(id, {.points = std::move(points), .onCanvas = true, .smooth = true}), *this;
}

Tween& Tween::Value(float from, float to, std::function<void(float)> each) {
    Segment* segment = LastSegment(id);
    if (segment && each) segment->customValues.push_back({from, to, std::move(each)});
    return *this;
}

Tween& Tween::Over(float seconds) {
    if (Segment* segment = LastSegment(id)) segment->length = std::max(0.0f, seconds);
    return *this;
}
Tween& Tween::Delay(float seconds) {
    if (Segment* segment = LastSegment(id)) segment->delay = std::max(0.0f, seconds);
    return *this;
}
Tween& Tween::Ease(::Ease ease) {
    if (Segment* segment = LastSegment(id)) segment->ease = ease;
    return *this;
}
Tween& Tween::Then(std::function<void()> done) {
    Running* running = TheTweens().Describe(id);
    if (running && done)  // callers may pass on an empty function
        (running->looped ? running->then : running->segments.Last().then).push_back(std::move(done));
    return *this;
}

Tween& Tween::Next() {
    Segment* segment = LastSegment(id);
    return segment ? Next(*segment->node) : *this;
}
Tween& Tween::Next(Node& node) {
    if (Running* running = TheTweens().Describe(id)) running->segments.Add(node);
    return *this;
}

Tween& Tween::Loop(int times, LoopKind kind) {
    if (Running* running = TheTweens().Describe(id))
        running->looped = true, running->rounds = times == Forever ? Forever : std::max(1, times),
        running->comesBack = kind == LoopKind::BackAndForth;
    return *this;
}
Tween& Tween::RealTime() {
    if (Running* running = TheTweens().Describe(id)) running->inRealTime = true;
    return *this;
}
Tween& Tween::Named(std::string_view name) {
    if (Running* running = TheTweens().Describe(id)) running->name = name;
    return *this;
}

bool Tween::IsRunning() const { return TheTweens().Find(id) != nullptr; }
void Tween::Stop() {
    if (Running* running = TheTweens().Find(id)) running->over = true;
}
void Tween::Finish() {
    if (Running* running = TheTweens().Find(id)) TheTweens().Finish(*running);
}

void StopTweens(const Node& node, std::string_view name) {
    TheTweens().Each(node, name, [](Running& running) { running.over = true; });
}
void FinishTweens(const Node& node, std::string_view name) {
    TheTweens().Each(node, name, [](Running& running) { TheTweens().Finish(running); });
}
bool HasTweens(const Node& node) {
    bool any = false;
    TheTweens().Each(node, {}, [&](Running&) { any = true; });
    return any;
}
