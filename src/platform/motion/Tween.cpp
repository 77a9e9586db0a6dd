#include "platform/motion/Tween.h"

#include "platform/motion/Tweens.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Image.h"

using tween::Path;
using tween::RunningTween;
using tween::Segment;

namespace {
// Returns the segment added last: MoveTo(), Over() and similar calls apply to it. nullptr if the tween is over or
// the segment's node has been removed. Throws if the tween is already running.
Segment* LastSegment(int id) {
    RunningTween* tween = TheTweens().FindEditable(id);
    return tween && tween->segments.Last().node ? &tween->segments.Last() : nullptr;
}

enum Mode { Absolute, Relative };  // whether `to` is a value, or an offset from the start value
void Add(Segment& segment, float* value, float to, Mode mode) {
    segment.values.push_back({value, to, mode == Relative});
}
void Add(Segment& segment, Vec2* value, Vec2 to, Mode mode) {
    Add(segment, &value->x, to.x, mode);
    Add(segment, &value->y, to.y, mode);
}
void Add(Segment& segment, Color* value, Color to, Mode mode) {
    Add(segment, &value->r, to.r, mode);
    Add(segment, &value->g, to.g, mode);
    Add(segment, &value->b, to.b, mode);
    Add(segment, &value->a, to.a, mode);
}

// `pointerToValue` takes the node and returns a pointer to the value that the tween changes.
template <class Value>
void Change(int id, auto&& pointerToValue, Value to, Mode mode = Absolute) {
    if (Segment* segment = LastSegment(id)) Add(*segment, pointerToValue(*segment->node), to, mode);
}

void AddPath(int id, Path path) {
    Segment* segment = LastSegment(id);
    if (!segment || path.points.empty()) return;
    // The start position and the distances are filled in when the segment begins.
    path.points.insert(path.points.begin(), Vec2{});
    path.distances.resize(path.points.size());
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
    auto amountOf = [](Node& node) {
        auto* image = node.Get<Image>();
        return image ? &image->fillAmount : throw std::logic_error(node.Path() + " has no Image to fill");
    };
    return Change(id, amountOf, amount), *this;
}

Tween& Tween::MoveToCanvas(Vec2 position) {
    return AddPath(id, {.points = {position}, .onCanvas = true}), *this;
}
Tween& Tween::JumpTo(Vec2 position, float height, int jumps) {
    return AddPath(id, {.points = {position}, .jumpHeight = height, .jumpCount = jumps}), *this;
}
Tween& Tween::MoveAlong(std::vector<Vec2> points, bool smooth) {
    return AddPath(id, {.points = std::move(points), .smooth = smooth}), *this;
}

Tween& Tween::Value(float from, float to, std::function<void(float)> callback) {
    Segment* segment = LastSegment(id);
    if (segment && callback) segment->customValues.push_back({from, to, std::move(callback)});
    return *this;
}

Tween& Tween::Over(float seconds) {
    if (Segment* segment = LastSegment(id)) segment->duration = std::max(0.0f, seconds);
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
Tween& Tween::Then(std::function<void()> callback) {
    RunningTween* tween = TheTweens().FindEditable(id);
    // After Loop(), the callback belongs to the whole tween. An empty callback is ignored.
    if (tween && callback)
        (tween->isLooped ? tween->endCallbacks : tween->segments.Last().endCallbacks).push_back(std::move(callback));
    return *this;
}

Tween& Tween::Next() {
    Segment* segment = LastSegment(id);
    return segment ? Next(*segment->node) : *this;
}
Tween& Tween::Next(Node& node) {
    if (RunningTween* tween = TheTweens().FindEditable(id)) tween->segments.Add(node);
    return *this;
}

Tween& Tween::Loop(int times, LoopKind kind) {
    if (RunningTween* tween = TheTweens().FindEditable(id)) {
        tween->isLooped = true;
        tween->roundsLeft = times == Forever ? Forever : std::max(1, times);
        tween->isBackAndForth = kind == LoopKind::BackAndForth;
    }
    return *this;
}
Tween& Tween::RealTime() {
    if (RunningTween* tween = TheTweens().FindEditable(id)) tween->usesRealTime = true;
    return *this;
}
Tween& Tween::Named(std::string_view name) {
    if (RunningTween* tween = TheTweens().FindEditable(id)) tween->name = name;
    return *this;
}

bool Tween::IsRunning() const { return TheTweens().Find(id) != nullptr; }
void Tween::Stop() {
    if (RunningTween* tween = TheTweens().Find(id)) tween->isOver = true;
}

void StopTweens(const Node& node, std::string_view name) {
    TheTweens().ForEach(node, name, [](RunningTween& tween) { tween.isOver = true; });
}
void FinishTweens(const Node& node, std::string_view name) {
    TheTweens().ForEach(node, name, [](RunningTween& tween) { TheTweens().Finish(tween); });
}
bool HasTweens(const Node& node) {
    bool found = false;
    TheTweens().ForEach(node, {}, [&](RunningTween&) { found = true; });
    return found;
}
