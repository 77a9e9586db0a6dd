/*
 * Starts the flights for coins and gems together and returns the longer of their times, which also
 * decides how high the label for hearts is placed.
 */
#include "popups/FlyToWallet.h"

#include <algorithm>
#include <string>

#include "app/AudioManage.h"
#include "app/PendingRewards.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Text.h"
#include "popups/MiniTopbar.h"
#include "ui_fx/FlyingRewards.h"

float FlyToWallet(const Reward& reward, Vec2 from, Node& screen) {
    constexpr int MaxPictures = 8;  // per currency, however large the amount
    float seconds = 0;
    // Without an active bar or a positive amount, nothing flies and `seconds` stays as it was. 3
    // coins fly as 3 pictures, 500 as 8.
    auto fly = [&](int amount, const char* picture, const char* wallet) {
        if (auto bar = MiniTopbar::Instance(); bar && amount > 0)
            seconds = std::max(seconds, FlyRewards({.picture = picture,
                                                    .from = from,
                                                    .to = bar->PositionOf(wallet),
                                                    .pictureCount = std::min(amount, MaxPictures),
                                                    .scale = 0.8f}));
    };
    // Only one sound plays: gems take precedence if the reward has both.
    if (reward.gems > 0) AudioManage::PlayClickGem();
    else if (reward.coins > 0) AudioManage::PlayClickCoin();
    fly(reward.coins, "screens/parts/coin", "wallet-coins");
    fly(reward.gems, "screens/parts/gem", "wallet-gems");
    if (reward.heartMinutes > 0) {
        Node& heartLabel = TheStage().Spawn("map/heart-reward", screen);  // rises, then removes itself
        // Coins and gems gather around `from` before they fly, and would hide the label.
        const float heightAbove = seconds > 0 ? 56 : 0;
        heartLabel.SetCanvasPosition(from + Vec2{0, heightAbove});
        heartLabel.GetAll<Text>().front()->SetText(std::to_string(reward.heartMinutes) + "m");
    }
    // Still 0 if nothing flew, even when the label for hearts was shown.
    return seconds;
}
