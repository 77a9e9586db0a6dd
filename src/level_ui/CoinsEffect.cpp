// Shows above the plate how much a guest pays, in levels whose goal is coins and during tutorials. If the goal is
// coins, FlyCoins() also makes coins fly to the goal counter.
#include "level/CustomerObject.h"
#include "level/GuestPlace.h"
#include "level_ui/GoalFlight.h"
#include "state/GameSetting.h"
#include "state/LevelEvents.h"
#include "state/LevelRules.h"

static void ShowPayment(const CustomerObject& guest, int coins) {
    bool isShown = HasGoal(LEVEL_TYPE::COIN) || GameSetting.isInTutorial;
    // The first guest at a table for two pays for both.
    if (!isShown || guest.IsSecondGuest() || coins <= 0) return;
    const Node& plate = guest.Place() ? *guest.Place()->plate : guest.node();
    constexpr Vec2 AbovePlate{0, 20};
    FlyCoins(plate.CanvasPosition() + AbovePlate, coins);
}

class CoinsEffect : public Component {
  public:
    void OnCreate() override {
        Subscribe(LevelEvent::GuestPaid, *this,
                  [](const LevelEventData& event) { ShowPayment(*event.guest, /*coins*/ event.detail); });
    }
};
REGISTER_COMPONENT(CoinsEffect);
