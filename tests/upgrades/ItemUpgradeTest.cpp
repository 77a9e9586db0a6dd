// The upgrades of all restaurants, read from the tables that the game ships with.
#include <gtest/gtest.h>
#include <sqlite3.h>

#include <algorithm>
#include <filesystem>
#include <iterator>
#include <string>
#include <utility>
#include <vector>

#include "app/Packs.h"
#include "app/PendingRewards.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/draw/Picture.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "state/ConnectDB.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Items.h"
#include "state/Restaurants.h"
#include "support/TempFolder.h"
#include "upgrades/Gifts.h"
#include "upgrades/ItemUpgrade.h"

namespace {
// Tests the upgrade list, its prices, unlocking and gifts against real table data. Each test sets
// the current restaurant and the levels in global state and storage, then asks for a fresh list of
// upgrades and compares it, or buys from it. Since that state is shared by the whole program, the
// fixture clears it before and after each test.
class ItemUpgrades : public testing::Test {
  protected:
    // The reset has to come first: it replaces ConnectDB, so tables read earlier would be lost.
    ItemUpgrades() {
        Reset();
        Packs::UseBuildOutput();
        EXPECT_TRUE(ConnectDB.tables.Read(TheDevice().AssetFolder() / GameConstan.dataLocal));
    }
    ~ItemUpgrades() override { Reset(); }
    static void Reset() {
        GameSetting = {};
        GameConstan = {};
        ConnectDB = {};
        Storage().DeleteAll();
    }
    // Makes this the current restaurant and this level the current one of its world.
    static void Enter(int restaurant, int level = 90) {
        // The restaurant must exist, as the result is used without a null check. The level is
        // stored by world, not by restaurant, so entering another restaurant of the same world
        // overwrites it.
        const int world = FindRestaurant(restaurant)->world;
        GameSetting.IDRestaurant = restaurant;
        GameSetting.IDWorldMap = world;
        Storage().SetInt("Levels" + std::to_string(world), level);
    }
    // Works on a copy in the temporary folder, so the shipped tables stay as they are for other
    // tests. The SQL may hold several statements separated by semicolons. A failed ASSERT leaves
    // only this helper, not the test that called it.
    void EditTables(const std::string& sql) {  // as if the web host had sent new ones
        std::filesystem::path file = folder / "changed.db";
        copy(TheDevice().AssetFolder() / GameConstan.dataLocal, file,
             std::filesystem::copy_options::overwrite_existing);
        sqlite3* database = nullptr;
        ASSERT_EQ(sqlite3_open(file.c_str(), &database), SQLITE_OK);
        EXPECT_EQ(sqlite3_exec(database, sql.c_str(), nullptr, nullptr, nullptr), SQLITE_OK);
        // Closed before the tables are read again, so that the file is no longer held open by this
        // connection.
        sqlite3_close(database);
        ASSERT_TRUE(ConnectDB.tables.Read(file));
    }
    TempFolder folder;
};
}  // namespace

TEST_F(ItemUpgrades, FollowingTheAdviceBuysEveryUpgrade) {
    // By restaurant. A new restaurant needs no number here.
    constexpr int ExpectedPurchases[]{19, 24, 26, 30, 24, 28, 26, 28, 30, 26, 28};
    // Storage is not cleared between restaurants, so each one must count its own purchases
    // correctly while the earlier ones are fully upgraded.
    for (const Restaurant& restaurant : Restaurants) {
        SCOPED_TRACE(restaurant.theme);
        Enter(restaurant.id);
        EXPECT_EQ(HasUpgradesForSale(restaurant.id), restaurant.id != 1)
            << "in the donut shop, the tutorial on the map should come first";
        for (const ItemUpgrade& upgrade : UpgradesOf()) {
            EXPECT_EQ(Translate(upgrade.item->nameTextKey), upgrade.englishName);
            EXPECT_FALSE(upgrade.changes.empty()) << upgrade.englishName;
        }
        int purchases = 0, spent = 0, giftCount = 0, giftCoins = 0;
        // The loop normally ends at the break, when nothing is recommended any more. The limit of
        // 99 only stops a recommendation that never runs out.
        for (; purchases < 99; ++purchases) {
            auto upgrades = UpgradesOf();
            EXPECT_EQ(ProgressOf(upgrades).bought, purchases);
            PendingRewards pending;
            // Asked before each purchase and once more after the last one, so a gift for the final
            // upgrade is counted too.
            if (int coins = AddDueGifts(upgrades, pending).coins) {
                ++giftCount;
                giftCoins += coins;
            }
            const ItemUpgrade* next = RecommendedUpgrade(upgrades);
            if (!next) break;
            EXPECT_TRUE(Picture::TryFind(next->picture)) << next->picture;
            spent += next->coins + next->gems;
            // The player gets exactly the price, so a balance of zero after buying shows that all
            // of it was taken, and no more.
            GameConstan.SetCoin(next->coins);
            GameConstan.SetGem(next->gems);
            BuyUpgrade(*next, [] {});
            EXPECT_EQ(GameConstan.GetCoin() + GameConstan.GetGem(), 0);
        }
        // Restaurant ids start at 1 and the array at 0: restaurant 2 is compared with entry 1,
        // which is 24. Ids beyond the array skip this check.
        if (restaurant.id <= std::ssize(ExpectedPurchases)) {
            EXPECT_EQ(purchases, ExpectedPurchases[restaurant.id - 1]);
        }
        EXPECT_EQ(ProgressOf(UpgradesOf()).total, purchases);
        EXPECT_EQ(Storage().GetInt(std::string(restaurant.upgradeKeyPrefix) + "_UPGRADE_PROGRESS"), purchases);
        EXPECT_FALSE(HasUpgradesForSale(restaurant.id));
        EXPECT_GT(spent, 3000);
        bool hasGifts = restaurant.id != 1 && restaurant.id != 3;  // all but the donut shop and the burger terrace
        EXPECT_EQ(giftCount, hasGifts ? 3 : 0);
        EXPECT_EQ(giftCoins, hasGifts ? 1900 : 0);
    }
}

TEST_F(ItemUpgrades, ListWhatTheNextUpgradeImproves) {
    struct Case {
        int restaurant, itemNumber, upgradeLevel;
        std::vector<std::string> lines;  // text key, value now, value after the upgrade
    };
    for (const Case& test : {
             // Item 2 of restaurant 1, at upgrade level 1: the value under Up10 falls from 5 to 4
             // and the one under Up11 rises from 2 to 4.
             Case{1, 2, 1, {"Up10 5 4", "Up11 2 4"}},
             {1, 2, 2, {"Up10 4 2", "UP18 22 28"}},
             {1, 2, 3, {"Up10 4 2", "UP18 22 28"}},  // at the highest level, the last upgrade is listed
             {1, 9, 1, {"Up13 0 2"}},
             {1, 11, 3, {"UP14 0 3"}},
             {2, 5, 2, {"Up3 8 10"}},
             {3, 1, 1, {"Up10 5 4", "Up11 1 2"}},
             {9, 5, 2, {"Up11 2 3"}},
         }) {
        Enter(test.restaurant);
        // Restaurants reuse item numbers, such as 5 in restaurants 2 and 9, and only the number is
        // passed here. The restaurant must therefore be entered first.
        const Item& item = *FindItem(test.itemNumber);
        // Writes the upgrade level straight to storage, so no purchases are needed to reach it.
        Storage().SetInt(std::string(item.levelKey), test.upgradeLevel);
        std::vector<std::string> lines;
        for (const ItemUpgrade& upgrade : UpgradesOf())
            for (const StatChange& change : upgrade.changes)
                if (upgrade.item == &item)
                    lines.push_back(std::string(change.textKey) + " " + std::to_string(change.now) + " " +
                                    std::to_string(change.next));
        EXPECT_EQ(lines, test.lines) << item.levelKey;
    }
}

TEST_F(ItemUpgrades, AreUnlockedByLevelsOnTheMap) {
    // Builds the list anew on each call, so a change in storage counts at once, without entering
    // the restaurant again.
    auto unlockedCount = [](int restaurant) {
        return std::ranges::count_if(
            UpgradesOf(restaurant), [](auto& upgrade) { return upgrade.state != ItemUpgrade::State::Locked; });
    };
    Enter(1, 4);
    EXPECT_EQ(unlockedCount(1), 0);
    Enter(1, 5);
    EXPECT_EQ(unlockedCount(1), 2);
    Enter(2, 11);
    EXPECT_EQ(unlockedCount(2), 0) << "a gate still blocks level 11";
    Storage().SetInt("LevelKeyLock1", 21);  // opens that gate: the next one is at level 21
    EXPECT_EQ(unlockedCount(2), 2);
}

TEST_F(ItemUpgrades, StayUnlockedIfANewVersionUnlocksThemLater) {
    constexpr int Breakfast = 2, BerriesNumber = 10;
    Enter(Breakfast, 28);
    const Item& berries = *std::ranges::find_if(
        Items, [](auto& item) { return item.restaurant == Breakfast && item.number == BerriesNumber; });
    // Map level 28 is too low to unlock the berries at upgrade level 1. At level 2 they have
    // already been upgraded once, and that keeps them unlocked.
    for (auto [level, state] : {std::pair{1, ItemUpgrade::State::Locked}, {2, ItemUpgrade::State::Unlocked}}) {
        Storage().SetInt(std::string(berries.levelKey), level);
        const auto upgrades = UpgradesOf();
        const auto upgrade = std::ranges::find(upgrades, &berries, &ItemUpgrade::item);
        ASSERT_NE(upgrade, upgrades.end());
        EXPECT_EQ(upgrade->state, state) << "at upgrade level " << level;
    }
}

TEST_F(ItemUpgrades, NeedATableRowAndNeverAddCoins) {
    // Product 1 loses the row it needs to go from level 1 to 2, and product 2 gets a negative
    // price in all its rows.
    EditTables(
        "delete from Upgrade_2 where IdProduct=1 and Rank=2; update Upgrade_2 set coins=-500 where "
        "IdProduct=2;");
    Enter(2);
    GameConstan.SetCoin(100);
    auto upgrades = UpgradesOf();
    EXPECT_EQ(TakeLoggedErrors().size(), 1u);
    EXPECT_FALSE(upgrades[0].forSale);
    // Also tries to buy the upgrade that is not for sale, since BuyUpgrade itself has to refuse
    // it.
    for (size_t index : {0, 1}) BuyUpgrade(upgrades[index], [] {});
    EXPECT_EQ(UpgradeLevel(1), 1) << "an upgrade without a row in the table should not be sold";
    EXPECT_EQ(UpgradeLevel(2), 2);
    // Subtracting the price of -500 as it stands would leave 600 coins.
    EXPECT_EQ(GameConstan.GetCoin(), 100) << "a negative price should count as free";
}

TEST_F(ItemUpgrades, OnlyTheDonutShopStartsWithoutUpgradeScreen) {
    EXPECT_FALSE(AreUpgradesUnlocked(1, 4));
    EXPECT_TRUE(AreUpgradesUnlocked(1, 5));
    EXPECT_TRUE(AreUpgradesUnlocked(4, 1));
    // Stored only after the checks above, which are about a player without this mark. Level 2 is
    // below the 5 needed otherwise, so the mark alone must open the upgrades.
    Storage().SetString("TutorialUpgrade", "Ok");  // the player has completed the upgrade tutorial
    EXPECT_TRUE(AreUpgradesUnlocked(1, 2));
}
