#include "upgrades/ItemUpgrade.h"

#include <algorithm>

#include "app/Pay.h"
#include "platform/storage/KeyValueStore.h"
#include "state/ConnectDB.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Items.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "state/UserDataUtils.h"

namespace {
constexpr const char* LearntKey = "TutorialUpgrade";
constexpr int Fryer = 2;              // product of the donut shop that the tutorial is about
constexpr int NeverAdvisedFrom = 40;  // this value and all above it
constexpr const char* Clock = "screens/parts/goal-time";
constexpr const char* Coin = "screens/parts/coin";
constexpr const char* Slots = "hub/parts/stat-slots";

enum Column { Value = 2, Coins = 3, From = 4, Name = 5, Gems = 6, Advice = 7, Burns = 8, Places = 9 };

bool IsOpen(int world, int from) {
    const int currentLevel = LevelProgress::CurrentLevel(world);
    return currentLevel > from || (currentLevel == from && from != LevelProgress::NextGate(world));
}

bool KnowsUpgrades() { return Storage().HasKey(LearntKey) || UpgradeLevel(Fryer, 1) > 1; }

std::vector<StatChange> GainsOf(const Item& item, const ConfigRow& current, const ConfigRow& next) {
    auto gain = [&](std::string_view textKey, std::string_view icon, Column column) {
        return StatChange{textKey, icon, current.Int(column), next.Int(column), icon == Clock};
    };
    if (item.kind == ItemKind::Food) return {gain("Up3", Coin, Value)};
    if (item.kind == ItemKind::Decoration)
        return {item.value == "Res1_DecoTable_Bonus" ? gain("Up13", Coin, Value) : gain("UP14", Clock, Value)};
    std::vector<StatChange> gains;
    if (!item.value.empty()) gains.push_back(gain("Up10", Clock, Value));
    if (current.Int(Places) != next.Int(Places)) gains.push_back(gain("Up11", Slots, Places));
    else if (next.Int(Burns) > 0) gains.push_back(gain("UP18", Clock, Burns));
    return gains;
}

void RecordPurchase(int product) {
    const Restaurant& restaurant = *FindRestaurant(GameSetting.IDRestaurant);
    RaiseUpgradeLevel(product);
    std::string count = std::string(restaurant.upgradeKeyPrefix) + "_UPGRADE_PROGRESS";
    UserDataUtils::SetInt(count, Storage().GetInt(count) + 1);
    if (restaurant.id == 1 && product == Fryer && !Storage().HasKey(LearntKey))
        UserDataUtils::SetString(LearntKey, "Ok");
}
}  // namespace

std::string PictureOf(const Item& item, int level) {
    std::string name(FindRestaurant(item.restaurant)->theme);
    name += item.picture.find('/') != std::string_view::npos ? "/" : "/stations/";
    name += item.picture;
    return name + "-lv" + std::to_string(level);
}

std::vector<ItemUpgrade> UpgradesOf(int id) {
    std::vector<ItemUpgrade> upgrades;
    const Restaurant* restaurant = FindRestaurant(id);
    for (const Item& item : Items) {
        if (!restaurant || item.restaurant != id || item.name.empty()) continue;
        int maxLevel = GameConstan.MaxUpgrade, level = UpgradeLevel(item.product, id);
        int nextLevel = item.kind == ItemKind::Decoration ? maxLevel : std::min(level + 1, maxLevel);
        const ConfigRow* current = ConnectDB.FindUpgrade(item.product, nextLevel - 1, id);
        const ConfigRow* step = current ? ConnectDB.FindUpgrade(item.product, nextLevel, id) : nullptr;
        if (!current) continue;
        ItemUpgrade upgrade{
            .item = &item, .state = ItemUpgrade::State::Open, .level = level, .unlockLevel = current->Int(From)};
        if (!IsOpen(restaurant->world, upgrade.unlockLevel)) upgrade.state = ItemUpgrade::State::Locked;
        else if (level >= maxLevel) upgrade.state = ItemUpgrade::State::Full;
        upgrade.forSale = upgrade.state == ItemUpgrade::State::Open && step;
        upgrade.name = current->Text(Name);
        upgrade.picture = PictureOf(item, nextLevel);
        upgrade.changes = GainsOf(item, *current, step ? *step : *current);
        if (step) {
            upgrade.coins = std::max(0, step->Int(Coins));
            upgrade.gems = std::max(0, step->Int(Gems));
            upgrade.priority = step->Int(Advice);
        }
        upgrades.push_back(std::move(upgrade));
    }
    return upgrades;
}

std::vector<ItemUpgrade> UpgradesOf() { return UpgradesOf(GameSetting.IDRestaurant); }

const ItemUpgrade* RecommendedUpgrade(const std::vector<ItemUpgrade>& upgrades) {
    const ItemUpgrade* best = nullptr;
    for (const ItemUpgrade& upgrade : upgrades)
        if (upgrade.forSale && upgrade.priority > 0 &&
            upgrade.priority < (best ? best->priority : NeverAdvisedFrom))
            best = &upgrade;
    return best;
}

UpgradeProgress ProgressOf(const std::vector<ItemUpgrade>& upgrades) {
    UpgradeProgress progress;
    for (const ItemUpgrade& upgrade : upgrades) {
        bool atOnce = upgrade.item->kind == ItemKind::Decoration;
        progress.made += atOnce ? upgrade.level / GameConstan.MaxUpgrade : upgrade.level - 1;
        progress.all += atOnce ? 1 : GameConstan.MaxUpgrade - 1;
    }
    return progress;
}

bool HasUpgrades(int restaurant, int level) {
    return restaurant != 1 || level >= UpgradesUnlockLevel || KnowsUpgrades();
}

bool IsUpgradeTutorialDue() { return GameSetting.IDRestaurant == 1 && !KnowsUpgrades(); }

bool IsAnythingToUpgrade(int restaurant) {
    if (restaurant == 1 && !KnowsUpgrades()) return false;
    return std::ranges::any_of(UpgradesOf(restaurant), &ItemUpgrade::forSale);
}

void BuyUpgrade(const ItemUpgrade& upgrade, const std::function<void()>& bought) {
    if (!upgrade.forSale) return;
    Pay({.coins = upgrade.coins,
         .gems = upgrade.gems,
         .reason = "UPGRADE",
         .desc = "REST_" + std::to_string(upgrade.item->restaurant),
         .reportsBoth = true},
        [product = upgrade.item->product, bought] { RecordPurchase(product), bought(); });
}
