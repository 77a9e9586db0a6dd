#include "restaurants/PassersBy.h"

#include "level/GameManage.h"
#include "platform/base/Random.h"
#include "platform/draw/Layers.h"
#include "platform/motion/Tween.h"
#include "platform/skeleton/Skeleton.h"
#include "state/GameSetting.h"

REGISTER_COMPONENT(PassersBy);

namespace {
struct TimedWalk {
    float delay;     // seconds from the start of the timetable
    float duration;  // seconds
};
constexpr TimedWalk Walks[]{{5, 12},     {12.5f, 12.2f}, {13, 13},    {13, 13.5f}, {28, 12},
                            {44, 12.5f}, {44.2f, 13},    {57, 13.5f}, {56, 12.5f}, {56.1f, 13.2f}};
constexpr int LastWalk = std::size(Walks) - 1;

struct Lane {
    float y, scale;
};
constexpr Lane Lanes[]{{176, 0.68f}, {166, 0.72f}};  // far and near; above the doorstep, which would hide their feet
constexpr float EdgeX = 860;                         // just outside the screen, however wide the window is
}

void PassersBy::OnStart() { Run(StartTimetable()); }

Task PassersBy::StartTimetable() {
    co_await Until([] { return !GameSetting.isInTutorial; });
    for (int walkIndex = 0; walkIndex <= LastWalk; ++walkIndex) Run(WalkAfterDelay(walkIndex));
}

Task PassersBy::WalkAfterDelay(int walkIndex) {
    co_await Seconds(Walks[walkIndex].delay);
    int lane = TheRandom().Range(0, 2);                        // 0 or 1
    float direction = TheRandom().Range(0, 2) ? 1.0f : -1.0f;  // 1: to the right
    Node& walker = node().AddChild("stroller");
    walker.layer = Layer::Street;
    walker.order = 2 + lane;  // in front of guests who are still in the street, whose order is 1
    walker.position = {-direction * EdgeX, Lanes[lane].y};
    walker.scale = Vec2{1, 1} * Lanes[lane].scale;
    auto& figure = walker.Add<Skeleton>();
    if (auto level = GameManage::Instance()) figure.SetFigure(level->PasserByLook(walkCount++));
    figure.SetMirrored(direction < 0);
    figure.Play("walk", true);
    figure.MatchGroundSpeed(2 * EdgeX / Walks[walkIndex].duration);
    Animate(walker)
        .MoveToX(direction * EdgeX)
        .Over(Walks[walkIndex].duration)
        .Ease(Ease::Linear)
        .Then([ref = Ref<Node>(walker)] {
            if (ref) ref->Remove();
        });
    // The last entry, at 56.1 s, restarts the timetable, although the walk at 57 s is still to come.
    if (walkIndex == LastWalk) Run(StartTimetable());
}
