/*
 * Turns a MoveType into tweens by looking up its row in a table of motions. Hide() comes first: it
 * stores how the part looks at rest and shrinks it to nothing. Begin() then stores the position,
 * moves the part to its starting point and animates it back to rest. The tweens share one name, so
 * SnapToRest() can stop them together before it puts the stored values back.
 */
#include "ui_fx/Entrance.h"

#include <algorithm>

#include "platform/motion/Tween.h"

// As spelt in scene files.
std::span<const std::string_view> NamesOf(MoveType) {
    // One name for each MoveType, in the order of the enumerators. A changed spelling would no
    // longer match the scene files that use it.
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
constexpr std::string_view TweenName = "entrance";

// The offset from the position at rest is a fraction of Timing::Range, in the direction of the slide. The
// duration is a fraction of Timing::TimeBack.
struct Step {
    float offset, scale, duration;
};
constexpr Step grow[]{
    {0.2f, 1, 0.5f}, {-0.2f, 0.9f, 0.25f}, {0.133f, 1, 0.333f}, {-0.1f, 0.95f, 0.5f}, {0, 1, 0.667f}};
constexpr Step slide[]{{-0.2f, 1, 0.25f}, {0.133f, 1, 0.333f}, {-0.1f, 1, 0.5f}, {0, 1, 0.667f}};
constexpr Step pulseTwice[]{{0, 1.1f, 0.25f}, {0, 1, 0.25f}, {0, 1.05f, 0.5f}, {0, 1, 0.5f}};
constexpr Step pulse[]{{0, 1.05f, 0.5f}, {0, 1, 0.5f}};
constexpr Step scroll[]{{0, 1, 1}};
// With a duration of 0, the part takes on its full scale without a visible motion.
constexpr Step appear[]{{0, 1, 0}};

struct Motion {
    std::span<const Step> steps;
    Vec2 direction{};    // of the slide
    float distance = 1;  // where it starts, as a multiple of Timing::Range
    float startScale = 0;
    float delay = 0;           // until the first step, as a fraction of Timing::TimeBack
    bool hasOwnDelay = false;  // `delay` is ignored; Entrance::duration or durationShowFull is the delay
    bool fades = false, turns = false;
};
constexpr Vec2 Right{1, 0}, Left{-1, 0}, Down{0, -1}, Up{0, 1};
constexpr Motion motions[]{
    // In the order of MoveType. Slides that grow:
    {.steps = grow, .direction = Right, .delay = 0.25f},
    {.steps = grow, .direction = Left, .delay = 0.25f},
    {.steps = grow, .direction = Down, .delay = 0.25f},
    {.steps = grow, .direction = Up, .delay = 0.25f},
    // None, Scale, Show:
    {.steps = appear},
    {.steps = pulseTwice},
    {.steps = pulse, .hasOwnDelay = true, .fades = true},
    // Slides at full size:
    {.steps = slide, .direction = Right, .startScale = 1, .delay = 0.25f},
    {.steps = slide, .direction = Left, .startScale = 1, .delay = 0.25f},
    {.steps = slide, .direction = Down, .startScale = 1, .delay = 0.25f},
    {.steps = slide, .direction = Up, .startScale = 1, .delay = 0.25f},
    // Rotion, FaceIn_Out:
    {.steps = pulse, .hasOwnDelay = true, .fades = true, .turns = true},
    {.steps = pulseTwice, .hasOwnDelay = true, .fades = true},
    // Pages:
    {.steps = scroll, .direction = Right, .distance = 5, .startScale = 1, .hasOwnDelay = true},
    {.steps = scroll, .direction = Left, .distance = 5, .startScale = 1, .hasOwnDelay = true},
    {.steps = scroll, .direction = Down, .distance = 5, .startScale = 1, .hasOwnDelay = true},
    {.steps = scroll, .direction = Up, .distance = 5, .startScale = 1, .hasOwnDelay = true},
};
// The value of the enumerator is the index, so a new MoveType needs its row at the same place in
// the table.
const Motion& MotionOf(MoveType type) { return motions[static_cast<size_t>(type)]; }
}

bool Entrance::PulsesPanel() const {
    // Pages keep a `delay` of 0 because they have their own, so they don't count as slides here.
    bool isSlide = MotionOf(MoveType).delay > 0;  // in the table, only slides have a `delay`
    return ob && ob->IsActive() && isSlide;
}

void Entrance::Hide() {
    // Nothing is stored for an inactive part, so Begin() leaves it alone if it was never hidden
    // while active.
    if (!ob || !ob->IsActive()) return;
    // Only the first call stores the values. Afterwards the scale is 0, and a second call would
    // take that for the scale at rest.
    if (!hasRestScale) {
        restScale = ob->scale;
        restRotation = ob->rotation;
        restOpacity = ob->opacity;
    }
    hasRestScale = true;
    ob->scale = {0, 0};
}

void Entrance::Begin(const Timing& timing) {
    if (!ob || !hasRestScale) return;
    // Screens arrange their parts while they open, so the final position isn't known any earlier.
    if (!hasRestPosition) restPosition = ob->position;
    hasRestPosition = true;
    // A motion from an earlier opening may still be running and would compete with the new tweens
    // for the same values. This comes before the check for inactive parts, so they are left at
    // rest, too.
    SnapToRest();
    if (!ob->IsActive()) return;
    const Motion& motion = MotionOf(MoveType);
    // A slide waits 0.25 * 0.4 = 0.1 seconds by default. A page waits `duration`, or
    // `durationShowFull` once the shop has expanded.
    float delay = motion.hasOwnDelay ? (timing.isFullPage ? durationShowFull : duration)
                                     : motion.delay * timing.TimeBack;
    auto positionAt = [&](float offset) { return restPosition + motion.direction * (offset * timing.Range); };
    // The minus sign puts the start on the side from which the part comes: with a range of 50,
    // MoveLeftToRight starts 50 to the left of its rest and PageScrollLeftR 5 * 50 = 250.
    SetPosition(positionAt(-motion.distance));
    ob->scale = restScale * motion.startScale;

    Tween tween = Animate(*ob);
    for (const Step& step : motion.steps) {
        bool isFirst = &step == motion.steps.data();
        // The first step uses the segment that Animate() returned; later ones are appended, so
        // they run one after the other.
        if (!isFirst) tween.Next();
        if (motion.direction.x != 0) tween.MoveToX(positionAt(step.offset).x);
        if (motion.direction.y != 0) tween.MoveToY(positionAt(step.offset).y);
        tween.ScaleTo(restScale * step.scale).Over(step.duration * timing.TimeBack);
        // Only the first step waits. A delay on each one would make the part pause between its
        // bounces.
        if (isFirst) tween.Delay(delay);
    }
    tween.RealTime().Named(TweenName);
    if (motion.fades) {
        // The fade is a separate tween because it runs alongside the steps and has a length of its
        // own: `duration`, but at least 0.1 seconds.
        ob->opacity = 0;
        Animate(*ob).FadeAllTo(restOpacity).Over(std::max(duration, 0.1f)).Delay(delay).RealTime().Named(TweenName);
    }
    if (motion.turns) {
        // Starts half a turn away and turns back during the first TimeBack seconds of the motion,
        // while the scale still pulses.
        ob->rotation = restRotation + 180;
        Animate(*ob).TurnTo(restRotation).Over(timing.TimeBack).Delay(delay).RealTime().Named(TweenName);
    }
}

void Entrance::SnapToRest() {
    if (!ob || !hasRestScale) return;
    // Stopping comes first; otherwise a running tween would overwrite the restored values at its
    // next update.
    StopTweens(*ob, TweenName);
    ob->scale = restScale;
    ob->rotation = restRotation;
    ob->opacity = restOpacity;
    // Between Hide() and the first Begin() no position is stored yet, so the part stays where the
    // screen has put it.
    if (hasRestPosition) SetPosition(restPosition);
}

void Entrance::SetPosition(Vec2 newPosition) {
    const Vec2 direction = MotionOf(MoveType).direction;
    if (direction.x != 0) ob->position.x = newPosition.x;
    if (direction.y != 0) ob->position.y = newPosition.y;
}

// Uses the name of the entrance, so that SnapToRest() also ends this fade and restores the
// opacity.
void Entrance::FadeOut() { Animate(*ob).FadeAllTo(0).Over(duration).RealTime().Named(TweenName); }

void Entrance::Fields(FieldList& f) {
    f("ob", ob);
    f("MoveType", MoveType);
    f("duration", duration);
    f("durationShowFull", durationShowFull);
}
