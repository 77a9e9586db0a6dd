#include "state/Items.h"

#include <algorithm>
#include <string>
#include <utility>

#include "platform/base/Log.h"
#include "platform/storage/KeyValueStore.h"
#include "state/Common.h"
#include "state/ConnectDB.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "state/UserDataUtils.h"

namespace {
int LevelOf(const Item& item) {
    if (item.levelKey.empty()) return 1;
    return std::clamp(Storage().GetInt(std::string(item.levelKey), 1), 1, GameConstan.MaxUpgrade);
}

struct ItemValues {
    float value;        // of a station: seconds to cook; of food: its price; of a decoration: its bonus
    float burnSeconds;  // only used for stations
};
ItemValues ValuesOf(const Item& item) {
    auto [value, burnSeconds] = ConnectDB.GetCookingTime(item.number, LevelOf(item), item.restaurant);
    return {value, burnSeconds};
}

// Stores the item's values for other versions of the game, which read them from the saved game. This version never
// reads them there. `isSynced`: also sends them to the game server.
void StoreValues(const Item& item, bool isSynced) {
    auto [value, burnSeconds] = ValuesOf(item);
    std::string key(item.valueKey);
    bool isStation = item.kind == ItemKind::Machine || item.kind == ItemKind::Pan;
    auto storeSeconds = [&](const std::string& timeKey, float seconds) {
        if (isSynced) UserDataUtils::SetFloat(timeKey, seconds);
        else Storage().SetFloat(timeKey, seconds);
    };
    if (isStation && !key.empty()) storeSeconds(key, value);
    if (!item.burnTimeKey.empty()) storeSeconds(std::string(item.burnTimeKey), burnSeconds);
    if (isStation) return;
    // Unlike some stations, all food and decorations that get here have a valueKey.
    int coins = static_cast<int>(value);
    if (isSynced) UserDataUtils::SetInt(key, coins);
    else Storage().SetInt(key, coins);
}
}  // namespace

const Item* FindItem(int itemNumber, int restaurant) {
    // The number 0 finds nothing, because several items of a restaurant can have it.
    for (const Item& item : Items)
        if (item.number == itemNumber && item.restaurant == restaurant && itemNumber) return &item;
    LogError("restaurant " + std::to_string(restaurant) + " has no item " + std::to_string(itemNumber));
    return nullptr;
}

const Item* FindItem(int itemNumber) { return FindItem(itemNumber, GameSetting.IDRestaurant); }

int UpgradeLevel(std::string_view key) {
    for (const Item& item : Items)
        if (item.levelKey == key) return LevelOf(item);
    LogError("no item has the upgrade key " + std::string(key));
    return 1;
}

int UpgradeLevel(int itemNumber, int restaurant) {
    const Item* item = FindItem(itemNumber, restaurant);
    return item ? LevelOf(*item) : 1;
}

int UpgradeLevel(int itemNumber) { return UpgradeLevel(itemNumber, GameSetting.IDRestaurant); }

void RaiseUpgradeLevel(const Item& item) {
    if (item.levelKey.empty()) return;
    int level = item.kind == ItemKind::Decoration ? GameConstan.MaxUpgrade : LevelOf(item) + 1;
    Storage().Batch([&] {
        UserDataUtils::SetInt(std::string(item.levelKey), std::min(level, GameConstan.MaxUpgrade));
        StoreValues(item, /*isSynced=*/true);
    });
    const Restaurant* restaurant = FindRestaurant(item.restaurant);
    // isUpgrade collects new upgrades for the next level to show off. Restaurants for testers don't do that.
    if (restaurant && restaurant->world) GameSetting.isUpgrade[restaurant->id].insert(item.number);
}

std::set<int> TakeNewUpgrades() { return std::exchange(GameSetting.isUpgrade[GameSetting.IDRestaurant], {}); }

float CookSeconds(int itemNumber) {
    // isUsingFaskcook: the fast-cook booster is active, so everything takes the same short time.
    if (GameSetting.isUsingFaskcook) return GameSetting.TimeBoostCook;
    const Item* item = FindItem(itemNumber);
    float seconds = item ? ValuesOf(*item).value : 0;
    return GameSetting.QuickPans() ? seconds / 2 : seconds;
}

float BurnSeconds(int itemNumber) {
    const Item* item = FindItem(itemNumber);
    return item ? ValuesOf(*item).burnSeconds : 0;
}

int ItemPrice(int itemNumber, int restaurant) {
    const Item* item = FindItem(itemNumber, restaurant);
    return item ? ConnectDB.GetPriceFood(itemNumber, LevelOf(*item), restaurant) : 0;
}

void LoadFoodPrice() {
    for (const Item& item : Items)
        if (item.restaurant == GameSetting.IDRestaurant && item.number) StoreValues(item, /*isSynced=*/false);
    if (GameSetting.IDRestaurant != 1) return;
    constexpr int Table = 9, Flowers = 10, Chair = 11;
    Common.Res1_DecoTable_Bonus = ItemPrice(Table, 1);
    Common.Res1_DecoFlower_Bonus = ItemPrice(Flowers, 1);
    Common.Res1_DecoChair_Bonus = ItemPrice(Chair, 1);
}
