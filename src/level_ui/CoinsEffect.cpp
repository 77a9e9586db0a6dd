#include "level_ui/CoinsEffect.h"

#include "app/AudioManage.h"
#include "level_ui/GoalFlight.h"
#include "ui_fx/FlyingRewards.h"

void FlyCoins(Vec2 from) {
    struct Coin {
        float starts, size;
    };
    constexpr Coin coins[]{{0.1f, 0.8f}, {0.466f, 0.6f}, {0.532f, 0.6f}};
    constexpr float Appears = 0.2f, Flies = 0.66f;
    AudioManage::PlayClickCoin();
    for (const Coin& coin : coins) {
        Node& piece = LaunchPicture("screens/parts/coin", from);
        Tween tween = Animate(piece).ScaleTo(coin.size).Over(Appears).Delay(coin.starts).Ease(Ease::OutBack);
        FlyToGoal(tween, piece, Flies);
    }
}
