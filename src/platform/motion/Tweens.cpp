#include "platform/motion/Tweens.h"

#include "platform/motion/Tween.h"
#include "platform/scene/Stage.h"

using tween::Running;
using tween::Segment;

namespace {
constexpr float Tolerance = 1e-4f;  // rounding errors in sums of steps are smaller

void CallAll(const Segment& segment, const std::vector<std::function<void()>>& calls) {
    for (size_t i = 0; i < calls.size() && segment.node; ++i) Stage::Guard(segment.node.Get(), calls[i]);
}

float RoundLength(Running& running) {
    float length = 0;
    for (size_t i = 0; i < running.segments.Count(); ++i)
        length += running.segments[i].delay + running.segments[i].length;
    return length;
}

// Unlike Mix, it ends exactly at `to`.
float Interpolate(float from, float to, float fraction) { return from * (1 - fraction) + to * fraction; }

// A smooth curve from b to c that comes from a and continues to d (Catmull-Rom).
Vec2 SmoothCurve(Vec2 a, Vec2 b, Vec2 c, Vec2 d, float t) {
    return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) *
           0.5f;
}
}

namespace tween {
Vec2 Path::At(float fraction, float time) const {
    float distance = fraction * reached.back();
    size_t next = 1, last = points.size() - 1;
    while (next < last && reached[next] < distance) ++next;
    float span = reached[next] - reached[next - 1], t = span > 0 ? (distance - reached[next - 1]) / span : 1;
    Vec2 a = points[next - 1], b = points[next];
    Vec2 position =
        smooth ? SmoothCurve(points[next > 1 ? next - 2 : 0], a, b, points[std::min(next + 1, last)], t)
               : Vec2{Interpolate(a.x, b.x, t), Interpolate(a.y, b.y, t)};
    float jump = std::fmod(time * static_cast<float>(jumps), 1.0f);
    return position + Vec2{0, height * 4 * jump * (1 - jump)};
}

void Segment::Begin() {
    begun = true;
    for (Number& number : numbers) {
        number.from = *number.value;
        if (number.isRelative) number.to += number.from;
    }
    for (Path& path : paths) {
        path.points.front() = path.onCanvas ? node->CanvasPosition() : node->position;
        for (size_t i = 1; i < path.points.size(); ++i)
            path.reached[i] = path.reached[i - 1] + (path.points[i] - path.points[i - 1]).Length();
    }
}

void Segment::Show(float time) {
    if (!node) return;
    float fraction = EaseAt(ease, time);
    for (const Number& number : numbers) *number.value = Interpolate(number.from, number.to, fraction);
    for (const Path& path : paths) {
        Vec2 position = path.At(fraction, time);
        if (path.onCanvas) node->SetCanvasPosition(position);
        else node->position = position;
    }
    // A callback may finish the tween, which passes the end values to all others. The values here are then outdated.
    int thisShow = ++shows;
    for (size_t i = 0; i < customValues.size() && node && shows == thisShow; ++i)
        Stage::Guard(node.Get(), [&] {
            customValues[i].each(Interpolate(customValues[i].from, customValues[i].to, fraction));
        });
}
}

Tweens& TheTweens() {
    static Tweens tweens;
    return tweens;
}

Tweens::Tweens() {
    TheStage().EachStep(Stage::Phase::Motion, [this] { Step(); });
}

Running& Tweens::Start(Node& node) {
    return all.emplace_back(++lastId, TheStage().steps, tween::Segments(node), spare);
}

Running* Tweens::Find(int id) {
    auto found = std::ranges::lower_bound(all, id, {}, &Running::id);
    return found != all.end() && found->id == id && !found->over ? &*found : nullptr;
}

Running* Tweens::Describe(int id) {
    Running* running = Find(id);
    if (running && running->since != TheStage().steps)
        throw std::logic_error("a tween that runs can be stopped or finished, but not changed");
    return running;
}

void Tweens::Each(const Node& node, std::string_view name, const std::function<void(Running&)>& call) {
    for (size_t i = 0, count = all.size(); i < count; ++i) {  // skips those started by the calls
        Running& running = all[i];
        if (!running.over && running.segments[running.segment].node == &node &&
            (name.empty() || running.name == name))
            call(running);
    }
}

void Tweens::Step() {
    bool anyOver = false;
    for (size_t i = 0, count = all.size(); i < count; ++i) {
        Running& running = all[i];
        if (!running.over && running.since != TheStage().steps) Advance(running);
        anyOver |= running.over;
    }
    if (anyOver) std::erase_if(all, [](const Running& running) { return running.over; });
}

void Tweens::Advance(Running& running) {
    running.time += running.inRealTime ? StepSeconds : TheStage().GameStep();
    do {
        Segment& segment = running.segments[running.segment];
        if (!segment.node) return void(running.over = true);
        float elapsed = running.backwards ? running.time : running.time - segment.delay;
        if (elapsed + Tolerance < 0) return;
        if (!segment.begun) segment.Begin();
        float fraction = elapsed + Tolerance >= segment.length ? 1 : elapsed / segment.length;
        segment.Show(running.backwards ? 1 - fraction : fraction);
        if (running.over || running.time + Tolerance < segment.delay + segment.length) return;
        running.time = std::max(0.0f, running.time - segment.delay - segment.length);
        EndSegment(running);
    } while (!running.over && running.time > Tolerance);
}

void Tweens::EndSegment(Running& running) {
    const Segment& ended = running.segments[running.segment];
    running.segments[0].delay = 0;  // applies only once, not in every round
    bool startsAgain = false, isLast = running.segment == (running.backwards ? 0 : running.segments.Count() - 1);
    if (!isLast) running.backwards ? --running.segment : ++running.segment;
    else if (running.rounds != Forever && --running.rounds == 0) running.over = true;
    else if (running.comesBack) running.backwards = !running.backwards;
    else startsAgain = true, running.segment = 0;
    if (isLast && RoundLength(running) <= Tolerance)
        running.time = 0;  // otherwise it would loop forever in this step

    bool allDone = running.over;  // and not stopped by a callback
    spare = running.time;
    CallAll(ended, ended.then);
    if (allDone) CallAll(ended, running.then);
    spare = 0;
    if (startsAgain && !running.over)
        for (size_t i = running.segments.Count(); i-- > 0;) running.segments[i].Show(0);
}

void Tweens::Finish(Running& running) {
    running.over = true;
    bool endsAtStart =
        running.comesBack && running.rounds != Forever && (running.rounds + running.backwards) % 2 == 0;
    if (running.backwards != endsAtStart)
        running.segment = endsAtStart ? running.segments.Count() - 1 : 0;  // it has to turn round once more
    for (;; endsAtStart ? --running.segment : ++running.segment) {
        Segment& segment = running.segments[running.segment];
        if (!segment.node) return;
        if (!segment.begun) segment.Begin();
        segment.Show(endsAtStart ? 0 : 1);
        CallAll(segment, segment.then);
        if (running.segment == (endsAtStart ? 0 : running.segments.Count() - 1))
            return CallAll(segment, running.then);
    }
}
