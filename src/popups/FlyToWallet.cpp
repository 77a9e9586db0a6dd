#include "popups/FlyToWallet.h"

#include "app/AudioManage.h"
#include "app/OwedPrizes.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Text.h"
#include "popups/MiniTopbar.h"
#include "ui_fx/FlyingRewards.h"

float FlyToWallet(const Prize& prize, Vec2 from, Node& screen) {
    constexpr int MaxPieces = 8;
    float seconds = 0;
    auto fly = [&](int amount, const char* picture, const char* wallet) {
        if (auto bar = MiniTopbar::Instance(); bar && amount > 0)
            seconds = std::max(seconds, FlyRewards({picture, from, bar->PositionOf(wallet),
                                                    std::min(amount, MaxPieces), 0.8f}));
    };
    if (prize.gems > 0) AudioManage::PlayClickGem();
    else if (prize.coins > 0) AudioManage::PlayClickCoin();
    fly(prize.coins, "screens/parts/coin", "wallet-coins");
    fly(prize.gems, "screens/parts/gem", "wallet-gems");
    if (prize.heartMinutes > 0) {
        Node& badge = TheStage().Spawn("map/heart-reward", screen);
        badge.SetCanvasPosition(from);
        badge.GetAll<Text>().front()->SetText(std::to_string(prize.heartMinutes) + "m");
    }
    return seconds;
}
