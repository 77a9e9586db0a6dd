#include "platform/motion/Tweens.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "platform/motion/Tween.h"
#include "platform/scene/Stage.h"

using tween::RunningTween;
using tween::Segment;

namespace {
constexpr float Tolerance = 1e-4f;  // seconds; for the rounding errors in sums of steps

// If a callback removes the node, the remaining ones are skipped.
void CallAll(const Segment& segment, const std::vector<std::function<void()>>& callbacks) {
    for (size_t i = 0; i < callbacks.size() && segment.node; ++i)
        Stage::CallAndLogErrors(segment.node.Get(), callbacks[i]);
}

float RoundDuration(RunningTween& tween) {
    float duration = 0;
    for (size_t i = 0; i < tween.segments.Count(); ++i)
        duration += tween.segments[i].delay + tween.segments[i].duration;
    return duration;
}

// Unlike Lerp, this returns exactly `to` at the end.
float Interpolate(float from, float to, float fraction) { return from * (1 - fraction) + to * fraction; }

// A smooth curve from b to c that comes from a and continues to d (Catmull-Rom).
Vec2 SmoothCurve(Vec2 a, Vec2 b, Vec2 c, Vec2 d, float t) {
    return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) *
           0.5f;
}
}

namespace tween {
Vec2 Path::PositionAt(float easedProgress, float progress) const {
    float distance = easedProgress * distances.back();
    size_t next = 1, last = points.size() - 1;
    while (next < last && distances[next] < distance) ++next;
    float length = distances[next] - distances[next - 1];
    float t = length > 0 ? (distance - distances[next - 1]) / length : 1;
    Vec2 a = points[next - 1], b = points[next];
    Vec2 position =
        smooth ? SmoothCurve(points[next > 1 ? next - 2 : 0], a, b, points[std::min(next + 1, last)], t)
               : Vec2{Interpolate(a.x, b.x, t), Interpolate(a.y, b.y, t)};
    float jumpProgress = std::fmod(progress * static_cast<float>(jumpCount), 1.0f);  // 0 to 1 in each jump
    return position + Vec2{0, jumpHeight * 4 * jumpProgress * (1 - jumpProgress)};   // a parabola
}

void Segment::Begin() {
    hasBegun = true;
    for (AnimatedValue& animated : values) {
        animated.from = *animated.value;
        if (animated.isRelative) animated.to += animated.from;
    }
    for (Path& path : paths) {
        path.points.front() = path.onCanvas ? node->CanvasPosition() : node->position;
        for (size_t i = 1; i < path.points.size(); ++i)
            path.distances[i] = path.distances[i - 1] + (path.points[i] - path.points[i - 1]).Length();
    }
}

void Segment::Update(float progress) {
    if (!node) return;
    const float easedProgress = EaseAt(ease, progress);
    for (const AnimatedValue& animated : values)
        *animated.value = Interpolate(animated.from, animated.to, easedProgress);
    for (const Path& path : paths) {
        Vec2 position = path.PositionAt(easedProgress, progress);
        if (path.onCanvas) node->SetCanvasPosition(position);
        else node->position = position;
    }
    // If a callback finishes the tween, Finish() calls Update() again, with the end values. The rest of this call is
    // then outdated and skipped.
    int thisUpdate = ++updateCount;
    for (size_t i = 0; i < customValues.size() && node && updateCount == thisUpdate; ++i)
        Stage::CallAndLogErrors(node.Get(), [&] {
            customValues[i].callback(Interpolate(customValues[i].from, customValues[i].to, easedProgress));
        });
}
}

Tweens& TheTweens() {
    static Tweens tweens;
    return tweens;
}

Tweens::Tweens() {
    TheStage().EachStep(Stage::Phase::AfterUpdates, [this] { Step(); });
}

RunningTween& Tweens::Start(Node& node) {
    // `leftoverTime` is 0, except for tweens that an end callback starts: these also get the rest of this step.
    return tweens.emplace_back(++lastId, TheStage().stepCount, tween::Segments(node), leftoverTime);
}

RunningTween* Tweens::Find(int id) {
    auto found = std::ranges::lower_bound(tweens, id, {}, &RunningTween::id);
    return found != tweens.end() && found->id == id && !found->isOver ? &*found : nullptr;
}

RunningTween* Tweens::FindEditable(int id) {
    RunningTween* tween = Find(id);
    if (tween && tween->createdInStep != TheStage().stepCount)
        throw std::logic_error("a running tween cannot be changed, only stopped or finished");
    return tween;
}

void Tweens::ForEach(const Node& node, std::string_view name, const std::function<void(RunningTween&)>& callback) {
    for (size_t i = 0, count = tweens.size(); i < count; ++i) {  // skips tweens started by the callback
        RunningTween& tween = tweens[i];
        if (!tween.isOver && tween.segments[tween.current].node == &node && (name.empty() || tween.name == name))
            callback(tween);
    }
}

void Tweens::Step() {
    bool anyOver = false;
    for (size_t i = 0, count = tweens.size(); i < count; ++i) {
        RunningTween& tween = tweens[i];
        // Tweens created in this step start in the next one.
        if (!tween.isOver && tween.createdInStep != TheStage().stepCount) Advance(tween);
        anyOver |= tween.isOver;
    }
    if (anyOver) std::erase_if(tweens, [](const RunningTween& tween) { return tween.isOver; });
}

void Tweens::Advance(RunningTween& tween) {
    tween.segmentTime += tween.usesRealTime ? StepSeconds : TheStage().GameStep();
    do {  // one step may complete several short segments
        Segment& segment = tween.segments[tween.current];
        if (!segment.node) return void(tween.isOver = true);
        // Backwards, the delay comes after the change instead of before it.
        float elapsed = tween.isBackwards ? tween.segmentTime : tween.segmentTime - segment.delay;
        if (elapsed + Tolerance < 0) return;
        if (!segment.hasBegun) segment.Begin();
        float progress = elapsed + Tolerance >= segment.duration ? 1 : elapsed / segment.duration;
        segment.Update(tween.isBackwards ? 1 - progress : progress);
        if (tween.isOver || tween.segmentTime + Tolerance < segment.delay + segment.duration) return;
        tween.segmentTime = std::max(0.0f, tween.segmentTime - segment.delay - segment.duration);
        EndSegment(tween);
    } while (!tween.isOver && tween.segmentTime > Tolerance);
}

void Tweens::EndSegment(RunningTween& tween) {
    const Segment& ended = tween.segments[tween.current];
    tween.segments[0].delay = 0;  // the first segment is delayed only in the first round
    const bool isLastOfRound = tween.current == (tween.isBackwards ? 0 : tween.segments.Count() - 1);
    bool restarts = false;
    if (!isLastOfRound) tween.isBackwards ? --tween.current : ++tween.current;
    else if (tween.roundsLeft != Forever && --tween.roundsLeft == 0) tween.isOver = true;
    else if (tween.isBackAndForth) tween.isBackwards = !tween.isBackwards;
    else {
        restarts = true;
        tween.current = 0;
    }
    if (isLastOfRound && RoundDuration(tween) <= Tolerance)
        tween.segmentTime = 0;  // an endless loop of length 0 would keep Advance busy for ever

    bool isComplete = tween.isOver;  // noted now, because the callbacks may also stop the tween
    leftoverTime = tween.segmentTime;
    CallAll(ended, ended.endCallbacks);
    if (isComplete) CallAll(ended, tween.endCallbacks);
    leftoverTime = 0;
    // Sets the start values again. If several segments change the same value, the first one's start value counts.
    if (restarts && !tween.isOver)
        for (size_t i = tween.segments.Count(); i-- > 0;) tween.segments[i].Update(0);
}

void Tweens::Finish(RunningTween& tween) {
    tween.isOver = true;
    // True if the last round runs backwards. `roundsLeft` includes the current round.
    bool endsAtStart = tween.isBackAndForth && tween.roundsLeft != Forever &&
                       (tween.roundsLeft + tween.isBackwards) % 2 == 0;
    // If the current round and the last one run in opposite directions, all segments have to be set, not only the
    // remaining ones.
    if (tween.isBackwards != endsAtStart) tween.current = endsAtStart ? tween.segments.Count() - 1 : 0;
    for (;; endsAtStart ? --tween.current : ++tween.current) {
        Segment& segment = tween.segments[tween.current];
        if (!segment.node) return;
        if (!segment.hasBegun) segment.Begin();
        segment.Update(endsAtStart ? 0 : 1);
        CallAll(segment, segment.endCallbacks);
        if (tween.current == (endsAtStart ? 0 : tween.segments.Count() - 1))
            return CallAll(segment, tween.endCallbacks);
    }
}
