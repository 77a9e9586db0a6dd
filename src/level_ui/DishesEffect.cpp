// In levels whose goal is dishes, an icon flies from the guest to the goal counter for each served dish. The level
// has already counted the dish; only the number on the top bar waits until the icon lands.
#include "app/AudioManage.h"
#include "level/CustomerObject.h"
#include "level/StatusObject.h"
#include "level_ui/GoalFlight.h"
#include "state/LevelEvents.h"
#include "state/LevelRules.h"
#include "ui_fx/FlyingRewards.h"

static void FlyDish(const CustomerObject& guest) {
    if (!HasGoal(LEVEL_TYPE::DISH)) return;
    AudioManage::PlayClickDish();
    Node& icon = SpawnFlyingPicture("screens/parts/goal-dishes", guest.StatusObj->node().CanvasPosition());
    Tween tween = Animate(icon).ScaleTo(0.1f).Over(0.2f);
    tween.Next().ScaleTo(0.8f).Over(0.1f).Delay(0.3f);
    tween.Next().ScaleTo(1.2f).Over(0.1f);
    tween.Next().ScaleTo(1).Over(0.1f);
    constexpr float FlightSeconds = 0.45f;
    FlyToGoal(tween, icon, FlightSeconds, /*amount=*/1);
}

class DishesEffect : public Component {
  public:
    void OnCreate() override {
        Subscribe(LevelEvent::DishServed, *this, [](const LevelEventData& event) { FlyDish(*event.guest); });
    }
};
REGISTER_COMPONENT(DishesEffect);
