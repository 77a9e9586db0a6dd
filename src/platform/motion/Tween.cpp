/*
 * Builds tweens through chained calls, and stops, finishes or looks up those of a node. The handle
 * holds just an id: each building call finds the tween in TheTweens() again and writes to its last
 * segment or to the whole tween. Order therefore matters, as calls after Next() reach the new
 * segment. The building calls move nothing; Tweens::Step() later lets the segment read its start
 * values and write through the pointers stored here.
 */
#include "platform/motion/Tween.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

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

// The pointer is used only while the segment's node exists. A relative `to` stays an offset until
// Segment::Begin() adds the start value: from 30, an offset of 20 ends at 50.
void Add(Segment& segment, float* value, float to, bool isRelative) {
    segment.values.push_back({value, to, isRelative});
}
// Values are written in the order they were added, so after MoveTo(), a MoveToX() in the same
// segment replaces x and leaves y.
void Add(Segment& segment, Vec2* value, Vec2 to, bool isRelative) {
    Add(segment, &value->x, to.x, isRelative);
    Add(segment, &value->y, to.y, isRelative);
}
void Add(Segment& segment, Color* value, Color to, bool isRelative) {
    Add(segment, &value->r, to.r, isRelative);
    Add(segment, &value->g, to.g, isRelative);
    Add(segment, &value->b, to.b, isRelative);
    Add(segment, &value->a, to.a, isRelative);
}

void AddPath(int id, Path path) {
    Segment* segment = LastSegment(id);
    if (!segment || path.points.empty()) return;
    // The start position and the distances are filled in when the segment begins.
    path.points.insert(path.points.begin(), Vec2{});
    // The first distance must stay 0, since Segment::Begin() sums from index 1: a start at (0, 0)
    // with points (3, 4) and (3, 10) gives 0, 5 and 11.
    path.distances.resize(path.points.size());
    segment->paths.push_back(std::move(path));
}
}

Tween Animate(Node& node) {
    Tween tween;
    // Keeps the id and not the reference, because Tweens::Step() erases tweens that are over. The
    // id is then no longer found, and later calls do nothing.
    tween.id = TheTweens().Start(node).id;
    return tween;
}

// The pointer is fetched during this call, not when the segment begins, so FillTo() throws at once
// if the Image is missing.
Tween& Tween::Change(auto pointerToValue, auto to, Mode mode) {
    if (Segment* segment = LastSegment(id))
        Add(*segment, pointerToValue(*segment->node), to, mode == Relative);
    return *this;
}

// clang-format off
Tween& Tween::MoveTo(Vec2 position) { return Change([](Node& n) { return &n.position; }, position); }
Tween& Tween::MoveToX(float x) { return Change([](Node& n) { return &n.position.x; }, x); }
Tween& Tween::MoveToY(float y) { return Change([](Node& n) { return &n.position.y; }, y); }
Tween& Tween::MoveBy(Vec2 offset) { return Change([](Node& n) { return &n.position; }, offset, Relative); }
Tween& Tween::ScaleTo(float scale) { return ScaleTo({scale, scale}); }
Tween& Tween::ScaleTo(Vec2 scale) { return Change([](Node& n) { return &n.scale; }, scale); }
Tween& Tween::TurnTo(float degrees) { return Change([](Node& n) { return &n.rotation; }, degrees); }
Tween& Tween::TurnBy(float degrees) { return Change([](Node& n) { return &n.rotation; }, degrees, Relative); }
Tween& Tween::ColourTo(Color colour) { return Change([](Node& n) { return &n.colour; }, colour); }
Tween& Tween::FadeTo(float alpha) { return Change([](Node& n) { return &n.colour.a; }, alpha); }
Tween& Tween::FadeAllTo(float opacity) { return Change([](Node& n) { return &n.opacity; }, opacity); }
// clang-format on

Tween& Tween::FillTo(float amount) {
    auto amountOf = [](Node& node) {
        auto* image = node.Get<Image>();
        return image ? &image->fillAmount : throw std::logic_error(node.Path() + " has no Image to fill");
    };
    return Change(amountOf, amount);
}

Tween& Tween::MoveToCanvas(Vec2 position) {
    AddPath(id, {.points = {position}, .onCanvas = true});
    return *this;
}
// The way to `position` is eased, but the arcs follow the plain progress and so take equally long.
// With two jumps, a progress of 0.25 is the top of the first arc.
Tween& Tween::JumpTo(Vec2 position, float height, int jumps) {
    AddPath(id, {.points = {position}, .jumpHeight = height, .jumpCount = jumps});
    return *this;
}
Tween& Tween::MoveAlong(std::vector<Vec2> points, bool smooth) {
    AddPath(id, {.points = std::move(points), .smooth = smooth});
    return *this;
}

// With LoopKind::Restart, the callback also gets `from` again when a new round begins.
Tween& Tween::Value(float from, float to, std::function<void(float)> callback) {
    Segment* segment = LastSegment(id);
    if (segment && callback) segment->customValues.push_back({from, to, std::move(callback)});
    return *this;
}

// A negative length counts as 0, for which Tweens::Advance() goes straight to progress 1 without
// dividing.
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

// If the last segment's node has been removed, no segment is added.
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
        // Forever is -1, so it is tested before the clamp, which would turn it into one round. The
        // count includes the first round: 3 plays three, 0 plays one.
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
// Works in later steps too, where FindEditable() would throw. It only marks the tween, because
// Advance() may still be using it while a callback calls Stop().
void Tween::Stop() {
    if (RunningTween* tween = TheTweens().Find(id)) tween->isOver = true;
}

void StopTweens(const Node& node, std::string_view name) {
    TheTweens().ForEach(node, name, [](RunningTween& tween) { tween.isOver = true; });
}
// Segments that haven't begun are begun first, so relative changes still get their start values.
void FinishTweens(const Node& node, std::string_view name) {
    TheTweens().ForEach(node, name, [](RunningTween& tween) { TheTweens().Finish(tween); });
}
// A tween that reaches this node only in a later segment doesn't count yet.
bool HasTweens(const Node& node, std::string_view name) {
    bool found = false;
    TheTweens().ForEach(node, name, [&](RunningTween&) { found = true; });
    return found;
}
