#include "upgrades/Gifts.h"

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

int GiftCoins(int gift) {
    auto rows = ConnectDB.Table("UpgradeReward").Where("ID", 1);
    return rows.empty() ? 0 : std::max(0, rows.back()->Int(gift));
}
}  // namespace

Prize OweDueGifts(const std::vector<ItemUpgrade>& upgrades, OwedPrizes& owed) {
    Prize prize;
    int restaurant = upgrades.empty() ? 1 : upgrades.front().item->restaurant;
    if (!FindRestaurant(restaurant)->gifts) return prize;
    const bool onMap = IsPlayerOnMap();
    prize.reason = onMap ? "REWARD,UPGRADE" : "REWARD_UPGRADE";
    if (!onMap) prize.desc = "REST_" + std::to_string(restaurant);
    auto [made, all] = ProgressOf(upgrades);
    Storage().Batch([&, made = made, all = all] {
        for (int gift = 1; gift <= GiftCount; ++gift) {
            std::string key = GiftKey(restaurant, gift);
            if (GiftCount * made < gift * all || Storage().HasKey(key)) continue;
            UserDataUtils::SetInt(key, 1);
            prize.coins += GiftCoins(gift);
        }
        if (prize.coins > 0) owed.Owe(prize);
    });
    return prize;
}
