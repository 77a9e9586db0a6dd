#include "upgrades/ItemUpgrade.h"

#include <algorithm>
#include <utility>

#include "app/Pay.h"
#include "platform/storage/KeyValueStore.h"
#include "state/ConnectDB.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Items.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"

namespace {
constexpr int Fryer = 2;           // number of the item in the donut shop that the tutorial is about
constexpr int PriorityLimit = 40;  // 1 is recommended first; upgrades with 40 or more never are
constexpr const char* ClockIcon = "screens/parts/goal-time";
constexpr const char* CoinIcon = "screens/parts/coin";
constexpr const char* SlotsIcon = "hub/parts/stat-slots";

// Columns of the upgrade tables.
enum Column {
    Value = 2,  // a food's price, a station's seconds to cook, or a decoration's bonus
    Coins = 3,
    UnlockLevel = 4,
    Name = 5,
    Gems = 6,
    Priority = 7,
    BurnTime = 8,
    Slots = 9
};

// An item is unlocked when the player can play the level `unlockLevel`. If that is the first level behind a closed
// gate, the gate must be opened first.
bool IsUnlocked(int world, int unlockLevel) {
    const int currentLevel = LevelProgress::CurrentLevel(world);
    return currentLevel > unlockLevel ||
           (currentLevel == unlockLevel && unlockLevel != LevelProgress::NextGate(world));
}

bool KnowsUpgrades() { return Storage().HasKey(UpgradeTutorialKey) || UpgradeLevel(Fryer, 1) > 1; }

std::vector<StatChange> StatChanges(const Item& item, const ConfigRow& current, const ConfigRow& next) {
    auto change = [&](std::string_view textKey, std::string_view icon, Column column) {
        return StatChange{.textKey = textKey,
                          .icon = icon,
                          .now = current.Int(column),
                          .next = next.Int(column),
                          .isTime = icon == ClockIcon};
    };
    if (item.kind == ItemKind::Food) return {change("Up3", CoinIcon, Value)};
    if (item.kind == ItemKind::Decoration)  // the dining table brings extra coins, the others patience
        return {item.valueKey == "Res1_DecoTable_Bonus" ? change("Up13", CoinIcon, Value)
                                                        : change("UP14", ClockIcon, Value)};
    std::vector<StatChange> changes;
    if (!item.valueKey.empty()) changes.push_back(change("Up10", ClockIcon, Value));
    if (current.Int(Slots) != next.Int(Slots)) changes.push_back(change("Up11", SlotsIcon, Slots));
    else if (next.Int(BurnTime) > 0) changes.push_back(change("UP18", ClockIcon, BurnTime));
    return changes;
}

void RecordPurchase(const Item& item) {
    const Restaurant& restaurant = *FindRestaurant(item.restaurant);
    RaiseUpgradeLevel(item);
    std::string countKey = std::string(restaurant.upgradeKeyPrefix) + "_UPGRADE_PROGRESS";
    UserDataUtils::SetInt(countKey, Storage().GetInt(countKey) + 1);  // synced, but nothing else reads it
    if (restaurant.id == 1 && item.number == Fryer && !Storage().HasKey(UpgradeTutorialKey))
        UserDataUtils::SetString(UpgradeTutorialKey, "Ok");
}
}  // namespace

std::string PictureOf(const Item& item, int upgradeLevel) {
    bool namesFolder = item.picture.find('/') != std::string_view::npos;
    std::string name(FindRestaurant(item.restaurant)->theme);
    name += namesFolder ? "/" : "/stations/";
    name += item.picture;
    return name + "-lv" + std::to_string(upgradeLevel);
}

std::vector<ItemUpgrade> UpgradesOf(int restaurantId) {
    std::vector<ItemUpgrade> upgrades;
    const Restaurant* restaurant = FindRestaurant(restaurantId);
    for (const Item& item : Items) {
        // An item without a name isn't on the upgrade screen.
        if (!restaurant || item.restaurant != restaurantId || item.nameTextKey.empty()) continue;
        int maxLevel = GameConstan.MaxUpgrade, level = UpgradeLevel(item.number, restaurantId);
        // A decoration has a single upgrade, from level 1 straight to level 3. The row of level 2 has the same
        // values as that of level 1.
        int nextLevel = item.kind == ItemKind::Decoration ? maxLevel : std::min(level + 1, maxLevel);
        const ConfigRow* previous = ConnectDB.FindUpgrade(item.number, nextLevel - 1, restaurantId);
        const ConfigRow* next = previous ? ConnectDB.FindUpgrade(item.number, nextLevel, restaurantId) : nullptr;
        if (!previous) continue;
        ItemUpgrade upgrade{.item = &item,
                            .state = ItemUpgrade::State::Unlocked,
                            .level = level,
                            .unlockLevel = previous->Int(UnlockLevel)};
        // What the player has already improved stays theirs, even if a new version unlocks it later.
        if (level == 1 && !IsUnlocked(restaurant->world, upgrade.unlockLevel))
            upgrade.state = ItemUpgrade::State::Locked;
        else if (level >= maxLevel) upgrade.state = ItemUpgrade::State::FullyUpgraded;
        upgrade.forSale = upgrade.state == ItemUpgrade::State::Unlocked && next;
        upgrade.englishName = previous->Text(Name);
        upgrade.picture = PictureOf(item, nextLevel);
        upgrade.changes = StatChanges(item, *previous, next ? *next : *previous);
        if (next) {
            upgrade.coins = std::max(0, next->Int(Coins));
            upgrade.gems = std::max(0, next->Int(Gems));
            upgrade.priority = next->Int(Priority);
        }
        upgrades.push_back(std::move(upgrade));
    }
    return upgrades;
}

std::vector<ItemUpgrade> UpgradesOf() { return UpgradesOf(GameSetting.IDRestaurant); }

const ItemUpgrade* RecommendedUpgrade(const std::vector<ItemUpgrade>& upgrades) {
    const ItemUpgrade* best = nullptr;
    for (const ItemUpgrade& upgrade : upgrades)
        if (upgrade.forSale && upgrade.priority > 0 && upgrade.priority < (best ? best->priority : PriorityLimit))
            best = &upgrade;
    return best;
}

UpgradeProgress ProgressOf(const std::vector<ItemUpgrade>& upgrades) {
    UpgradeProgress progress;
    for (const ItemUpgrade& upgrade : upgrades) {
        const bool hasSingleUpgrade = upgrade.item->kind == ItemKind::Decoration;
        // A decoration goes straight to the highest level, so the integer division gives 1 there and 0 before.
        progress.bought += hasSingleUpgrade ? upgrade.level / GameConstan.MaxUpgrade : upgrade.level - 1;
        progress.total += hasSingleUpgrade ? 1 : GameConstan.MaxUpgrade - 1;
    }
    return progress;
}

bool AreUpgradesUnlocked(int restaurant, int level) {
    return restaurant != 1 || level >= UpgradesUnlockLevel || KnowsUpgrades();
}

bool IsUpgradeTutorialDue() { return GameSetting.IDRestaurant == 1 && !KnowsUpgrades(); }

bool HasUpgradesForSale(int restaurant) {
    if (restaurant == 1 && !KnowsUpgrades()) return false;
    return std::ranges::any_of(UpgradesOf(restaurant), &ItemUpgrade::forSale);
}

void BuyUpgrade(const ItemUpgrade& upgrade, const std::function<void()>& onBought) {
    if (!upgrade.forSale) return;
    Pay({.coins = upgrade.coins,
         .gems = upgrade.gems,
         .reason = "UPGRADE",
         .desc = "REST_" + std::to_string(upgrade.item->restaurant),
         .reportsZeroAmounts = true},
        [&item = *upgrade.item, onBought] {
            RecordPurchase(item);
            onBought();
        });
}
