/*
 * Copies the player's game to a row of an online table and back. The way back has two steps:
 * Fetch() stores the row's texts on the device, and LoadServer() checks those texts and applies
 * them to the game, so the fetch has to be finished first. SaveCurrent() writes the game's current
 * values straight to the table, without touching the fetched copy. All of them go through
 * `AllValues`, which ties each column to its stored keys and its valid range.
 */
#include "social/SaveGG.h"

#include <climits>
#include <cstdint>
#include <vector>

#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/services/Spreadsheet.h"
#include "platform/storage/KeyValueStore.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Items.h"
#include "state/UserDataSyncTask.h"
#include "state/UserDataUtils.h"

REGISTER_COMPONENT(SaveGG);

namespace {
constexpr const char *Table = "PlayerData", *OwnerField = "fbID";
// Apply and CurrentValue recognise these columns by their pointers.
constexpr const char *Level = "Level", *Coins = "Coins", *Gems = "Gems", *Hearts = "Heart";

// Upgrades start at 1, so a copy with 0 for one of them is refused by LoadServer().
constexpr SaveGG::Value KitchenUpgrade(const char* column, const char* copyKey, const char* upgradeKey) {
    return {column, copyKey, upgradeKey, 1, GameConstanState::MaxUpgrade};
}

// {column, copyKey, upgradeKey, min, max}. A world has at most 90 levels.
constexpr SaveGG::Value AllValues[] = {
    {Level, "Num_LevelTemp", nullptr, 0, 90},
    {Coins, "coinsTemp", nullptr, 0, INT_MAX},
    {Gems, "gemsTemp", nullptr, 0, INT_MAX},
    {Hearts, "heartTemp", nullptr, 0, GameConstanState::maxHeart},
    KitchenUpgrade("PanBurger", "panBurgerTemp", "Pan_Burger_Up"),
    KitchenUpgrade("PanHotdog", "panHotdogTemp", "Pan_Hotdog_Up"),
    KitchenUpgrade("MachineCoffee", "machineCoffeeTemp", "Machine_Soda_Up"),  // the seafood kitchen's cola machine
    KitchenUpgrade("MachinePotato", "machinePotatoTemp", "Machine_Fried_Up"),
    KitchenUpgrade("BunBurger", "bunBurgerTemp", "Bun_Burger_Up"),
    KitchenUpgrade("Meat", "meatTemp", "Meat_Up"),
    KitchenUpgrade("Lectuce", "lectuceTemp", "Lectuce_Up"),
    KitchenUpgrade("Tomato", "tomatoTemp", "Tomato_Up"),
    KitchenUpgrade("BunHotdog", "bunHotdogTemp", "Bun_Hotdog_Up"),
    KitchenUpgrade("Sausage", "sausageTemp", "Sausage_Up"),
    KitchenUpgrade("Ketchup", "kectchupTemp", "Chetkup_Up"),
    KitchenUpgrade("Potato", "potatoTemp", "Fried_Up"),
    KitchenUpgrade("Cupcake", "cupcakeTemp", "Cupcake_Up"),
    KitchenUpgrade("Snack", "snackTemp", "Snack_Up"),
    KitchenUpgrade("Coffee", "coffeeTemp", "Coffee_Up"),
};

// An upgrade is recognised by its key, the other values by their column. Whatever matches nothing
// else is taken for hearts, so a new column without an upgrade key needs its own branch here and
// in CurrentValue().
void Apply(const SaveGG::Value& value, int newValue) {
    if (value.upgradeKey) UserDataUtils::SetInt(value.upgradeKey, newValue);
    else if (value.column == Level) GameSetting.Num_Levels = newValue;
    else if (value.column == Coins) GameConstan.SetCoin(newValue);
    else if (value.column == Gems) GameConstan.SetGem(newValue);
    else GameConstan.SetHeart(newValue);
}
}  // namespace

// The array exists for the whole run of the program, so callers may keep the span.
std::span<const SaveGG::Value> SaveGG::Values() { return AllValues; }

int SaveGG::CurrentValue(const Value& value) {
    if (value.upgradeKey) return UpgradeLevel(value.upgradeKey);
    if (value.column == Level) return GameSetting.Num_Levels;
    if (value.column == Coins) return GameConstan.GetCoin();
    return value.column == Gems ? GameConstan.GetGem() : GameConstan.GetHeart();
}

// The game never writes "UserId". Testers can store another player's id there, as text, to use that player's copy.
std::string SaveGG::PlayerId() { return Storage().GetString("UserId", UserDataSyncTask.GetUserID()); }

void SaveGG::Fetch() {
    TheSpreadsheet()->FindRows(Table, OwnerField, PlayerId(), *this, [](const Spreadsheet::Rows& rows) {
        // No value means that the table couldn't be read, an empty list that it has no row for
        // this player. Either way, the copy from an earlier fetch stays.
        if (!rows || rows->empty())
            return LogWarning("the online table has no saved game of this player, or can't be read");
        Storage().Batch([&] {
            // The texts are stored unchecked, and the game itself doesn't change yet. If there are
            // several rows, the first one counts.
            for (const Value& value : AllValues)
                Storage().SetString(value.copyKey, rows->front()[value.column].Text());
        });
    });
}

bool SaveGG::LoadServer() {
    // Values are collected first and applied after all have passed, so one bad value, such as
    // level 91, leaves the whole game unchanged.
    std::vector<int> copy;
    for (const Value& value : AllValues) {
        // The default lies below every minimum, so a missing or unreadable text fails the check.
        // With 64 bits, 3000000000 coins are seen to exceed INT_MAX and are refused before the
        // cast could change the number.
        int64_t number = Json(Storage().GetString(value.copyKey)).Int(INT64_MIN);
        if (number < value.min || number > value.max) {
            LogWarning(std::string("the fetched copy of the saved game has no valid value for ") + value.column);
            return false;
        }
        copy.push_back(static_cast<int>(number));
    }
    Storage().Batch([&] {
        // `copy` has one entry per value in the same order, so an index fits both.
        for (size_t i = 0; i < copy.size(); ++i) Apply(AllValues[i], copy[i]);
    });
    return true;
}

void SaveGG::SaveCurrent() {
    // Filled before the table is asked, so it holds the game as it was at the call, even if play
    // goes on until the answer comes.
    Json row = Json::Object{{OwnerField, PlayerId()}};
    for (const Value& value : AllValues) row.Set(value.column, CurrentValue(value));
    TheSpreadsheet()->FindRows(Table, OwnerField, PlayerId(), *this, [this, row](const Spreadsheet::Rows& rows) {
        // Has to be told apart from an empty result: adding a row when the table just couldn't be
        // read might give the player a second one.
        if (!rows)
            return LogWarning("the game was not copied to the online table, because the table can't be read");
        if (rows->empty()) TheSpreadsheet()->AddRow(Table, row, *this);
        else TheSpreadsheet()->UpdateRows(Table, OwnerField, PlayerId(), row, *this);
    });
}
