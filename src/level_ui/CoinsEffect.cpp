// In levels that ask for coins, one large and two small ones fly from the plate of a guest who pays to the goal's counter. Only a
// picture: the coins are counted already.
#include "app/AudioManage.h"
#include "level/CustomerObject.h"
#include "level/GuestPlace.h"
#include "level_ui/GoalFlight.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Text.h"
#include "state/LevelEvents.h"
#include "state/LevelRules.h"
#include "ui_fx/FlyingRewards.h"

static void FlyCoins(const CustomerObject& guest, int coins) {
    if (!AsksFor(LEVEL_TYPE::COIN) || guest.cusfollow || coins <= 0) return;
    struct Coin {
        float starts, size;
    };
    constexpr Coin pieces[]{{0.1f, 0.8f}, {0.466f, 0.6f}, {0.532f, 0.6f}};
    constexpr float Appears = 0.2f, Flies = 0.66f;
    const Node& plate = guest.Place() && guest.Place()->plate ? *guest.Place()->plate : guest.node();
    Vec2 from = plate.PlaceOnCanvas() + Vec2{0, 20};
    AudioManage::PlayClickCoin();
    int worth = coins;  // the first one brings it all
    for (const Coin& coin : pieces) {
        Node& piece = LaunchPicture("screens/parts/coin", from);
        Tween tween = Animate(piece).ScaleTo(coin.size).Over(Appears).Delay(coin.starts).Ease(Ease::OutBack);
        FlyToGoal(tween, piece, Flies, std::exchange(worth, 0));
    }
    Node& bonus = TheStage().Spawn("coin-bonus", TheStage().Root());
    bonus.SetPlaceOnCanvas(from);
    if (auto texts = bonus.GetAll<Text>(); !texts.empty()) texts.front()->Say("+" + std::to_string(coins));
}

class CoinsEffect : public Component {
  public:
    void OnCreate() override {
        Hear(LevelEvent::GuestPaid, *this, [](const LevelNews& news) { FlyCoins(*news.guest, news.detail); });
    }
};
REGISTER_COMPONENT(CoinsEffect);
