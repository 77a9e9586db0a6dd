#include "upgrades/Gifts.h"

#include <algorithm>
#include <string>

#include "platform/storage/KeyValueStore.h"
#include "state/ConnectDB.h"
#include "state/Items.h"
#include "state/Restaurants.h"
#include "state/UserDataUtils.h"

namespace {
constexpr int GiftCount = 3;

std::string GiftKey(int restaurant, int gift) {
    return std::string(FindRestaurant(restaurant)->upgradeKeyPrefix) + "_REWARD_UPGRADE_" + std::to_string(gift);
}

// The row with ID 1 is for all restaurants. Its columns 1 to 3 are the coins of the three gifts.
int GiftCoins(int gift) {
    auto rows = ConnectDB.Table("UpgradeReward").Where("ID", 1);
    return rows.empty() ? 0 : std::max(0, rows.back()->Int(gift));
}
}  // namespace

Reward AddDueGifts(const std::vector<ItemUpgrade>& upgrades, PendingRewards& pending) {
    if (upgrades.empty()) return {};
    const int restaurant = upgrades.front().item->restaurant;
    if (!FindRestaurant(restaurant)->hasUpgradeGifts) return {};
    Reward reward;
    const bool onMap = IsPlayerOnMap();
    // For analytics: the comma marks gifts that the player gets on the map.
    reward.reason = onMap ? "REWARD,UPGRADE" : "REWARD_UPGRADE";
    if (!onMap) reward.desc = "REST_" + std::to_string(restaurant);
    const UpgradeProgress progress = ProgressOf(upgrades);
    Storage().Batch([&] {
        for (int gift = 1; gift <= GiftCount; ++gift) {
            std::string key = GiftKey(restaurant, gift);
            // The gifts are due at one third, two thirds and all of the upgrades.
            const bool isDue = GiftCount * progress.bought >= gift * progress.total;
            if (!isDue || Storage().HasKey(key)) continue;
            UserDataUtils::SetInt(key, 1);  // writes to Storage() and also syncs the key
            reward.coins += GiftCoins(gift);
        }
        if (reward.coins > 0) pending.Add(reward);
    });
    return reward;
}
