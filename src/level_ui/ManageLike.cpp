// In levels whose goal is likes, a heart beats above the head of a guest who gives a like, and flies to the
// goal counter. The effect is purely visual: the like is already counted.
#include <algorithm>
#include <string>

#include "app/AudioManage.h"
#include "level/CustomerObject.h"
#include "level_ui/GoalFlight.h"
#include "platform/scene/Stage.h"
#include "state/LevelEvents.h"
#include "state/LevelRules.h"
#include "ui_fx/FlyingRewards.h"

static void FlyLike(const CustomerObject& guest) {
    // IndexLine is the guest's route out, which is different for each seat.
    std::string name = "like-" + std::to_string(guest.IndexLine);  // one heart at a time for each seat
    if (!HasGoal(LEVEL_TYPE::LIKE) || TheStage().Root().Find(name)) return;
    constexpr float AboveHead = 305, MaxY = 325;  // leaves room for a combo's "x3" and stays on the screen
    constexpr float BeatSeconds = 0.2f, LargeScale = 1.2f, SmallScale = 0.8f, FlightScale = 0.6f;
    AudioManage::PlayClickLike();
    const Vec2 feet = guest.node().CanvasPosition();
    Node& heart = SpawnFlyingPicture("screens/parts/heart", {feet.x, std::min(feet.y + AboveHead, MaxY)});
    heart.name = name;
    Tween tween = Animate(heart).ScaleTo(LargeScale).Over(BeatSeconds);
    tween.Next().ScaleTo(SmallScale).Over(BeatSeconds).Delay(0.3f);
    tween.Next().ScaleTo(LargeScale).Over(BeatSeconds);
    tween.Next().ScaleTo(FlightScale).Over(BeatSeconds);
    FlyToGoal(tween, heart, /*seconds=*/0.45f, /*amount=*/1);
}

class ManageLike : public Component {
  public:
    void OnCreate() override {
        Subscribe(LevelEvent::GuestGaveLike, *this, [](const LevelEventData& event) { FlyLike(*event.guest); });
    }
};
REGISTER_COMPONENT(ManageLike);
