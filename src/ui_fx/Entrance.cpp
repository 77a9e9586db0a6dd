#include "ui_fx/Entrance.h"

#include "platform/motion/Tween.h"

std::span<const std::string_view> NamesOf(MoveType) {
    static constexpr std::string_view names[]{"MoveLeftToRight",
                                              "MoveRightToLeft",
                                              "MoveUpToDown",
                                              "MoveDownToUp",
                                              "None",
                                              "Scale",
                                              "Show",
                                              "MoveLeftToRNoScale",
                                              "MoveRightToLNoScale",
                                              "MoveUptoDNocale",
                                              "MoveDownToUNoscale",
                                              "Rotion",
                                              "FaceIn_Out",
                                              "PageScrollLeftR",
                                              "PageScrollRighttL",
                                              "PageScrollUptD",
                                              "PageScrollDowtU"};
    return names;
}

namespace {
constexpr std::string_view Name = "entrance";

// Offsets from the place at rest are fractions of the range, in the direction of the slide. Times are fractions of TimeBack.
struct Step {
    float along, scale, takes;
};
constexpr Step grows[]{
    {0.2f, 1, 0.5f}, {-0.2f, 0.9f, 0.25f}, {0.133f, 1, 0.333f}, {-0.1f, 0.95f, 0.5f}, {0, 1, 0.667f}};
constexpr Step slides[]{{-0.2f, 1, 0.25f}, {0.133f, 1, 0.333f}, {-0.1f, 1, 0.5f}, {0, 1, 0.667f}};
constexpr Step pulsesTwice[]{{0, 1.1f, 0.25f}, {0, 1, 0.25f}, {0, 1.05f, 0.5f}, {0, 1, 0.5f}};
constexpr Step pulses[]{{0, 1.05f, 0.5f}, {0, 1, 0.5f}};
constexpr Step scrolls[]{{0, 1, 1}};
constexpr Step appears[]{{0, 1, 0}};

struct Motion {
    std::span<const Step> steps;
    Vec2 way{};            // direction of the slide
    float from = 1;        // distance of the start, in ranges
    float firstScale = 0;  // before the first step
    float waits = 0;       // before the first step, as a fraction of TimeBack
    bool delayed = false;  // waits for the delay of its Entrance instead
    bool fades = false, turns = false;
};
constexpr Vec2 Right{1, 0}, Left{-1, 0}, Down{0, -1}, Up{0, 1};
constexpr Motion motions[]{
    {.steps = grows, .way = Right, .waits = 0.25f},
    {.steps = grows, .way = Left, .waits = 0.25f},
    {.steps = grows, .way = Down, .waits = 0.25f},
    {.steps = grows, .way = Up, .waits = 0.25f},
    {.steps = appears},
    {.steps = pulsesTwice},
    {.steps = pulses, .delayed = true, .fades = true},
    {.steps = slides, .way = Right, .firstScale = 1, .waits = 0.25f},
    {.steps = slides, .way = Left, .firstScale = 1, .waits = 0.25f},
    {.steps = slides, .way = Down, .firstScale = 1, .waits = 0.25f},
    {.steps = slides, .way = Up, .firstScale = 1, .waits = 0.25f},
    {.steps = pulses, .delayed = true, .fades = true, .turns = true},
    {.steps = pulsesTwice, .delayed = true, .fades = true},
    {.steps = scrolls, .way = Right, .from = 5, .firstScale = 1, .delayed = true},
    {.steps = scrolls, .way = Left, .from = 5, .firstScale = 1, .delayed = true},
    {.steps = scrolls, .way = Down, .from = 5, .firstScale = 1, .delayed = true},
    {.steps = scrolls, .way = Up, .from = 5, .firstScale = 1, .delayed = true},
};
const Motion& MotionOf(MoveType type) { return motions[static_cast<size_t>(type)]; }
}

bool Entrance::PulsesPanel() const { return ob && ob->IsActive() && MotionOf(MoveType).waits > 0; }

void Entrance::Hide() {
    if (!ob || !ob->IsActive()) return;
    if (!std::exchange(sized, true)) scale = ob->scale, rotation = ob->rotation, opacity = ob->opacity;
    ob->scale = {0, 0};
}

void Entrance::Begin(const Timing& timing) {
    if (!ob || !sized) return;
    // Screens arrange their parts while they open, so only now is everything in its final place.
    if (!std::exchange(placed, true)) at = ob->at;
    Rest();
    if (!ob->IsActive()) return;
    const Motion& motion = MotionOf(MoveType);
    float delay = motion.delayed ? (timing.full ? durationShowFull : duration) : motion.waits * timing.TimeBack;
    auto place = [&](float along) { return at + motion.way * (along * timing.Range); };
    Put(place(-motion.from));
    ob->scale = scale * motion.firstScale;

    Tween tween = Animate(*ob);
    for (const Step& step : motion.steps) {
        bool first = &step == motion.steps.data();
        if (!first) tween.Next();
        if (motion.way.x != 0) tween.MoveToX(place(step.along).x);
        if (motion.way.y != 0) tween.MoveToY(place(step.along).y);
        tween.ScaleTo(scale * step.scale).Over(step.takes * timing.TimeBack);
        if (first) tween.Delay(delay);
    }
    tween.RealTime().Named(Name);
    if (motion.fades) {
        ob->opacity = 0;
        Animate(*ob).FadeAllTo(opacity).Over(std::max(duration, 0.1f)).Delay(delay).RealTime().Named(Name);
    }
    if (motion.turns) {
        ob->rotation = rotation + 180;
        Animate(*ob).TurnTo(rotation).Over(timing.TimeBack).Delay(delay).RealTime().Named(Name);
    }
}

void Entrance::Rest() {
    if (!ob || !sized) return;
    StopTweens(*ob, Name);
    ob->scale = scale, ob->rotation = rotation, ob->opacity = opacity;
    if (placed) Put(at);
}

void Entrance::Put(Vec2 place) {
    const Vec2 way = MotionOf(MoveType).way;
    if (way.x != 0) ob->at.x = place.x;
    if (way.y != 0) ob->at.y = place.y;
}

void Entrance::FadeOut() { Animate(*ob).FadeAllTo(0).Over(duration).RealTime().Named(Name); }

void Entrance::Fields(FieldList& f) {
    f("ob", ob);
    f("MoveType", MoveType);
    f("duration", duration);
    f("durationShowFull", durationShowFull);
}
