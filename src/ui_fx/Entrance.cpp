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
    float offset, scale, duration;
};
constexpr Step grow[]{
    {0.2f, 1, 0.5f}, {-0.2f, 0.9f, 0.25f}, {0.133f, 1, 0.333f}, {-0.1f, 0.95f, 0.5f}, {0, 1, 0.667f}};
constexpr Step slide[]{{-0.2f, 1, 0.25f}, {0.133f, 1, 0.333f}, {-0.1f, 1, 0.5f}, {0, 1, 0.667f}};
constexpr Step pulseTwice[]{{0, 1.1f, 0.25f}, {0, 1, 0.25f}, {0, 1.05f, 0.5f}, {0, 1, 0.5f}};
constexpr Step pulse[]{{0, 1.05f, 0.5f}, {0, 1, 0.5f}};
constexpr Step scroll[]{{0, 1, 1}};
constexpr Step appear[]{{0, 1, 0}};

struct Motion {
    std::span<const Step> steps;
    Vec2 direction{};          // of the slide
    float distance = 1;        // of the start, in ranges
    float startScale = 0;      // before the first step
    float delay = 0;           // before the first step, as a fraction of TimeBack
    bool hasOwnDelay = false;  // uses the delay of its Entrance instead
    bool fades = false, turns = false;
};
constexpr Vec2 Right{1, 0}, Left{-1, 0}, Down{0, -1}, Up{0, 1};
constexpr Motion motions[]{
    {.steps = grow, .direction = Right, .delay = 0.25f},
    {.steps = grow, .direction = Left, .delay = 0.25f},
    {.steps = grow, .direction = Down, .delay = 0.25f},
    {.steps = grow, .direction = Up, .delay = 0.25f},
    {.steps = appear},
    {.steps = pulseTwice},
    {.steps = pulse, .hasOwnDelay = true, .fades = true},
    {.steps = slide, .direction = Right, .startScale = 1, .delay = 0.25f},
    {.steps = slide, .direction = Left, .startScale = 1, .delay = 0.25f},
    {.steps = slide, .direction = Down, .startScale = 1, .delay = 0.25f},
    {.steps = slide, .direction = Up, .startScale = 1, .delay = 0.25f},
    {.steps = pulse, .hasOwnDelay = true, .fades = true, .turns = true},
    {.steps = pulseTwice, .hasOwnDelay = true, .fades = true},
    {.steps = scroll, .direction = Right, .distance = 5, .startScale = 1, .hasOwnDelay = true},
    {.steps = scroll, .direction = Left, .distance = 5, .startScale = 1, .hasOwnDelay = true},
    {.steps = scroll, .direction = Down, .distance = 5, .startScale = 1, .hasOwnDelay = true},
    {.steps = scroll, .direction = Up, .distance = 5, .startScale = 1, .hasOwnDelay = true},
};
const Motion& MotionOf(MoveType type) { return motions[static_cast<size_t>(type)]; }
}

bool Entrance::PulsesPanel() const { return ob && ob->IsActive() && MotionOf(MoveType).delay > 0; }

void Entrance::Hide() {
    if (!ob || !ob->IsActive()) return;
    if (!std::exchange(sized, true)) scale = ob->scale, rotation = ob->rotation, opacity = ob->opacity;
    ob->scale = {0, 0};
}

void Entrance::Begin(const Timing& timing) {
    if (!ob || !sized) return;
    // Screens arrange their parts while they open, so only now is everything in its final place.
    if (!std::exchange(placed, true)) position = ob->position;
    SnapToRest();
    if (!ob->IsActive()) return;
    const Motion& motion = MotionOf(MoveType);
    float delay =
        motion.hasOwnDelay ? (timing.full ? durationShowFull : duration) : motion.delay * timing.TimeBack;
    auto positionAt = [&](float offset) { return position + motion.direction * (offset * timing.Range); };
    Put(positionAt(-motion.distance));
    ob->scale = scale * motion.startScale;

    Tween tween = Animate(*ob);
    for (const Step& step : motion.steps) {
        bool first = &step == motion.steps.data();
        if (!first) tween.Next();
        if (motion.direction.x != 0) tween.MoveToX(positionAt(step.offset).x);
        if (motion.direction.y != 0) tween.MoveToY(positionAt(step.offset).y);
        tween.ScaleTo(scale * step.scale).Over(step.duration * timing.TimeBack);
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

void Entrance::SnapToRest() {
    if (!ob || !sized) return;
    StopTweens(*ob, Name);
    ob->scale = scale, ob->rotation = rotation, ob->opacity = opacity;
    if (placed) Put(position);
}

void Entrance::Put(Vec2 newPosition) {
    const Vec2 direction = MotionOf(MoveType).direction;
    if (direction.x != 0) ob->position.x = newPosition.x;
    if (direction.y != 0) ob->position.y = newPosition.y;
}

void Entrance::FadeOut() { Animate(*ob).FadeAllTo(0).Over(duration).RealTime().Named(Name); }

void Entrance::Fields(FieldList& f) {
    f("ob", ob);
    f("MoveType", MoveType);
    f("duration", duration);
    f("durationShowFull", durationShowFull);
}
