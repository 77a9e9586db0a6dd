#include "platform/motion/Tweens.h"

#include "platform/motion/Tween.h"
#include "platform/scene/Stage.h"

using tween::Leg;
using tween::Running;

namespace {
constexpr float Hair = 1e-4f;  // rounding errors in sums of steps are smaller

void CallAll(const Leg& leg, const std::vector<std::function<void()>>& calls) {
    for (size_t i = 0; i < calls.size() && leg.node; ++i) Stage::Guard(leg.node.Get(), calls[i]);
}

float LengthOfRound(Running& one) {
    float length = 0;
    for (size_t i = 0; i < one.legs.Count(); ++i) length += one.legs[i].delay + one.legs[i].length;
    return length;
}

// Unlike Mix, it ends exactly at `to`.
float Between(float from, float to, float part) { return from * (1 - part) + to * part; }

// A smooth curve from b to c that comes from a and continues to d (Catmull-Rom).
Vec2 Bend(Vec2 a, Vec2 b, Vec2 c, Vec2 d, float t) {
    return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) *
           0.5f;
}
}

namespace tween {
Vec2 Way::At(float part, float time) const {
    float gone = part * reached.back();
    size_t next = 1, last = points.size() - 1;
    while (next < last && reached[next] < gone) ++next;
    float span = reached[next] - reached[next - 1], t = span > 0 ? (gone - reached[next - 1]) / span : 1;
    Vec2 a = points[next - 1], b = points[next];
    Vec2 place = smooth ? Bend(points[next > 1 ? next - 2 : 0], a, b, points[std::min(next + 1, last)], t)
                        : Vec2{Between(a.x, b.x, t), Between(a.y, b.y, t)};
    float hop = std::fmod(time * static_cast<float>(jumps), 1.0f);
    return place + Vec2{0, height * 4 * hop * (1 - hop)};
}

void Leg::Begin() {
    begun = true;
    for (Number& number : numbers) {
        number.from = *number.value;
        if (number.counted) number.to += number.from;
    }
    for (Way& way : ways) {
        way.points.front() = way.onCanvas ? node->PlaceOnCanvas() : node->at;
        for (size_t i = 1; i < way.points.size(); ++i)
            way.reached[i] = way.reached[i - 1] + (way.points[i] - way.points[i - 1]).Length();
    }
}

void Leg::Show(float time) {
    if (!node) return;
    float part = EaseAt(ease, time);
    for (const Number& number : numbers) *number.value = Between(number.from, number.to, part);
    for (const Way& way : ways) {
        Vec2 place = way.At(part, time);
        if (way.onCanvas) node->SetPlaceOnCanvas(place);
        else node->at = place;
    }
    // A callback may finish the tween, which passes the end values to all others. The values here are then outdated.
    int thisOne = ++shows;
    for (size_t i = 0; i < told.size() && node && shows == thisOne; ++i)
        Stage::Guard(node.Get(), [&] { told[i].each(Between(told[i].from, told[i].to, part)); });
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
    return all.emplace_back(++lastId, TheStage().steps, tween::Legs(node), spare);
}

Running* Tweens::Find(int id) {
    auto found = std::ranges::lower_bound(all, id, {}, &Running::id);
    return found != all.end() && found->id == id && !found->over ? &*found : nullptr;
}

Running* Tweens::Describe(int id) {
    Running* one = Find(id);
    if (one && one->since != TheStage().steps)
        throw std::logic_error("a tween that runs can be stopped or finished, but not changed");
    return one;
}

void Tweens::Each(const Node& node, std::string_view name, const std::function<void(Running&)>& call) {
    for (size_t i = 0, count = all.size(); i < count; ++i) {  // skips those started by the calls
        Running& one = all[i];
        if (!one.over && one.legs[one.at].node == &node && (name.empty() || one.name == name)) call(one);
    }
}

void Tweens::Step() {
    bool anyOver = false;
    for (size_t i = 0, count = all.size(); i < count; ++i) {
        Running& one = all[i];
        if (!one.over && one.since != TheStage().steps) Advance(one);
        anyOver |= one.over;
    }
    if (anyOver) std::erase_if(all, [](const Running& one) { return one.over; });
}

void Tweens::Advance(Running& one) {
    one.time += one.inRealTime ? StepSeconds : TheStage().GameStep();
    do {
        Leg& leg = one.legs[one.at];
        if (!leg.node) return void(one.over = true);
        float gone = one.backwards ? one.time : one.time - leg.delay;
        if (gone + Hair < 0) return;
        if (!leg.begun) leg.Begin();
        float part = gone + Hair >= leg.length ? 1 : gone / leg.length;
        leg.Show(one.backwards ? 1 - part : part);
        if (one.over || one.time + Hair < leg.delay + leg.length) return;
        one.time = std::max(0.0f, one.time - leg.delay - leg.length);
        EndLeg(one);
    } while (!one.over && one.time > Hair);
}

void Tweens::EndLeg(Running& one) {
    const Leg& done = one.legs[one.at];
    one.legs[0].delay = 0;  // applies only once, not in every round
    bool beginsAnew = false, isLast = one.at == (one.backwards ? 0 : one.legs.Count() - 1);
    if (!isLast) one.backwards ? --one.at : ++one.at;
    else if (one.rounds != Forever && --one.rounds == 0) one.over = true;
    else if (one.comesBack) one.backwards = !one.backwards;
    else beginsAnew = true, one.at = 0;
    if (isLast && LengthOfRound(one) <= Hair) one.time = 0;  // otherwise it would loop forever in this step

    bool allDone = one.over;  // and not stopped by a callback
    spare = one.time;
    CallAll(done, done.then);
    if (allDone) CallAll(done, one.then);
    spare = 0;
    if (beginsAnew && !one.over)
        for (size_t i = one.legs.Count(); i-- > 0;) one.legs[i].Show(0);
}

void Tweens::Finish(Running& one) {
    one.over = true;
    bool endsAtStart = one.comesBack && one.rounds != Forever && (one.rounds + one.backwards) % 2 == 0;
    if (one.backwards != endsAtStart)
        one.at = endsAtStart ? one.legs.Count() - 1 : 0;  // it has to turn round once more
    for (;; endsAtStart ? --one.at : ++one.at) {
        Leg& leg = one.legs[one.at];
        if (!leg.node) return;
        if (!leg.begun) leg.Begin();
        leg.Show(endsAtStart ? 0 : 1);
        CallAll(leg, leg.then);
        if (one.at == (endsAtStart ? 0 : one.legs.Count() - 1)) return CallAll(leg, one.then);
    }
}
