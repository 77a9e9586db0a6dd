// In levels whose goal is coins, the amount that a guest pays appears above the plate, and coins fly from there to
// the goal counter. During tutorials, the amount appears in every level.
#include "level/CustomerObject.h"
#include "level/GuestPlace.h"
#include "level_ui/GoalFlight.h"
#include "state/GameSetting.h"
#include "state/LevelEvents.h"
#include "state/LevelRules.h"

static void ShowPayment(const CustomerObject& guest, int coins) {
    bool isShown = HasGoal(LEVEL_TYPE::COIN) || GameSetting.isInTutorial;
    // cusfollow: at a table for two, only the first guest pays.
    if (!isShown || guest.cusfollow || coins <= 0) return;
    const Node& plate = guest.Place() ? *guest.Place()->plate : guest.node();
    FlyCoins(plate.CanvasPosition() + Vec2{0, 20}, coins);
}

class CoinsEffect : public Component {
  public:
    void OnCreate() override {
        Subscribe(LevelEvent::GuestPaid, *this,
                  [](const LevelEventData& event) { ShowPayment(*event.guest, /*coins*/ event.detail); });
    }
};
REGISTER_COMPONENT(CoinsEffect);
