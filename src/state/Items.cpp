#include "state/Items.h"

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

// Stations: seconds to cook and seconds to burn. Food and decorations: the price or bonus, and an unused value.
std::array<float, 2> ValuesOf(const Item& item) {
    return ConnectDB.GetCookingTime(item.number, LevelOf(item), item.restaurant);
}

// This version of the game never reads these values, but stores them because other versions read them from the
// saved game.
void StoreValues(const Item& item, bool isSynced) {
    auto [value, burning] = ValuesOf(item);
    std::string key(item.valueKey);
    bool isStation = item.kind == ItemKind::Machine || item.kind == ItemKind::Pan;
    auto storeSeconds = [&](const std::string& timeKey, float seconds) {
        isSynced ? UserDataUtils::SetFloat(timeKey, seconds) : Storage().SetFloat(timeKey, seconds);
    };
    if (isStation && !key.empty()) storeSeconds(key, value);
    if (!item.burnTimeKey.empty()) storeSeconds(std::string(item.burnTimeKey), burning);
    // Unlike some stations, all food and decorations that get here have a valueKey.
    int coins = static_cast<int>(value);
    if (!isStation) isSynced ? UserDataUtils::SetInt(key, coins) : Storage().SetInt(key, coins);
}
}  // namespace

const Item* FindItem(int itemNumber, int restaurant) {
    // Several items of a restaurant can have the number 0, so it finds none of them.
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

void RaiseUpgradeLevel(int itemNumber) {
    const Item* item = FindItem(itemNumber);
    if (!item || item->levelKey.empty()) return;
    int level = item->kind == ItemKind::Decoration ? GameConstan.MaxUpgrade : LevelOf(*item) + 1;
    Storage().Batch([&] {
        UserDataUtils::SetInt(std::string(item->levelKey), std::min(level, GameConstan.MaxUpgrade));
        StoreValues(*item, true);
    });
    const Restaurant* restaurant = FindRestaurant(item->restaurant);
    // isUpgrade collects new upgrades for the next level to show off. Restaurants for testers don't do that.
    if (restaurant && restaurant->world) GameSetting.isUpgrade[restaurant->id].insert(itemNumber);
}

std::set<int> TakeNewUpgrades() { return std::exchange(GameSetting.isUpgrade[GameSetting.IDRestaurant], {}); }

float CookSeconds(int itemNumber) {
    // isUsingFaskcook: the fast-cook booster is active, and everything takes the same short time.
    if (GameSetting.isUsingFaskcook) return GameSetting.TimeBoostCook;
    const Item* item = FindItem(itemNumber);
    float seconds = item ? ValuesOf(*item)[0] : 0;
    return GameSetting.isNoTimer ? seconds / 2 : seconds;  // isNoTimer: the booster for faster cooking is active
}

float BurnSeconds(int itemNumber) {
    const Item* item = FindItem(itemNumber);
    return item ? ValuesOf(*item)[1] : 0;
}

int ItemPrice(int itemNumber, int restaurant) {
    const Item* item = FindItem(itemNumber, restaurant);
    return item ? ConnectDB.GetPriceFood(itemNumber, LevelOf(*item), restaurant) : 0;
}

void LoadFoodPrice() {
    for (const Item& item : Items)
        if (item.restaurant == GameSetting.IDRestaurant && item.number) StoreValues(item, false);
    if (GameSetting.IDRestaurant != 1) return;
    constexpr int Table = 9, Flowers = 10, Chair = 11;
    Common.Res1_DecoTable_Bonus = ItemPrice(Table, 1);
    Common.Res1_DecoFlower_Bonus = ItemPrice(Flowers, 1);
    Common.Res1_DecoChair_Bonus = ItemPrice(Chair, 1);
}
