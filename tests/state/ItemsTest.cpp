// Items, their levels and the dishes made from them, with the database that the game ships.
#include <gtest/gtest.h>

#include <set>
#include <string>
#include <utility>

#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/storage/KeyValueStore.h"
#include "state/Common.h"
#include "state/ConnectDB.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Items.h"
#include "state/Prices.h"
#include "state/UserDataSyncTask.h"

namespace {
constexpr int Pan = 2;  // the item with this number is a pan in every restaurant

// Works on global state: settings, common values, tables, the sync queue and storage. Reset clears
// all five before and after each test, so that no upgrade or booster leaks into another test.
class ItemsTest : public testing::Test {
  protected:
    ItemsTest() {
        Reset();
        // Must come after Reset, which empties ConnectDB and with it these tables.
        EXPECT_TRUE(ConnectDB.tables.Read(TheDevice().AssetFolder() / GameConstan.dataLocal));
    }
    ~ItemsTest() override { Reset(); }
    static void Reset() {
        GameSetting = {};
        Common = {};
        ConnectDB = {};
        UserDataSyncTask = {};
        Storage().DeleteAll();
    }
    // Writes the level straight to storage, without the side effects of RaiseUpgradeLevel such as
    // the sync queue. Items without a level key are skipped.
    static void SetAllLevels(int level) {
        for (const Item& item : Items)
            if (!item.levelKey.empty()) Storage().SetInt(std::string(item.levelKey), level);
    }
};

TEST_F(ItemsTest, ItemsHavePlausibleValuesAtEachUpgradeLevel) {
    std::set<std::string_view> keys;
    for (const Item& item : Items)
        EXPECT_TRUE(item.levelKey.empty() || keys.insert(item.levelKey).second)
            << item.levelKey << " should belong to one item only";

    for (int level : {1, 2, 3}) {
        SetAllLevels(level);
        for (const Item& item : Items) {
            if (!item.number) continue;  // not in the upgrade tables, so its level has no effect
            SCOPED_TRACE(testing::Message() << "restaurant " << item.restaurant << ", item " << item.number
                                            << ", level " << level);
            // CookSeconds and BurnSeconds take no restaurant and look the item up in this one,
            // while ItemPrice is given it.
            GameSetting.IDRestaurant = item.restaurant;
            bool isStation = item.kind == ItemKind::Machine || item.kind == ItemKind::Pan;
            // Machines and pans are measured by their cooking time, all other kinds by ItemPrice,
            // which for a decoration is its bonus.
            float value = isStation ? CookSeconds(item.number)
                                    : static_cast<float>(ItemPrice(item.number, item.restaurant));
            EXPECT_TRUE(value > 0 || item.kind == ItemKind::Decoration)
                << "only a decoration's bonus can be 0";
            EXPECT_TRUE(item.kind != ItemKind::Pan || BurnSeconds(item.number) > value)
                << "food should take longer to burn than to cook";
        }
    }
}

TEST_F(ItemsTest, UpgradeLevelsAreBetweenOneAndThree) {
    constexpr int Restaurant = 6, Potato = 9;
    constexpr const char* PotatoLevelKey = "Res8_Khoai_Up";  // despite its name, of restaurant 6
    EXPECT_EQ(UpgradeLevel(PotatoLevelKey), 1);
    // The stored number is limited to 1 to 3: 0 counts as 1 and 9 as 3. Looking up by key and by
    // item number must agree.
    for (auto [stored, level] : {std::pair{0, 1}, {2, 2}, {9, 3}}) {
        Storage().SetInt(PotatoLevelKey, stored);
        EXPECT_EQ(UpgradeLevel(PotatoLevelKey), level);
        EXPECT_EQ(UpgradeLevel(Potato, Restaurant), level);
    }
    // Keys are case-sensitive: "Meat_Up" would be found.
    EXPECT_EQ(UpgradeLevel("Meat_up"), 1);  // there is no such key
    EXPECT_EQ(UpgradeLevel(3, 7), 1);       // there is no such item
    EXPECT_EQ(TakeLoggedErrors().size(), 2) << "each of them should log an error";
}

TEST_F(ItemsTest, UpgradesTakeEffectAndAreQueuedForTheServer) {
    GameSetting.IDRestaurant = 3;
    float previousTime = CookSeconds(Pan);
    // FindItem searches the current restaurant, so IDRestaurant has to be set first.
    RaiseUpgradeLevel(*FindItem(Pan));
    EXPECT_EQ(UpgradeLevel("Pan_Burger_Up"), 2);
    EXPECT_LT(CookSeconds(Pan), previousTime);
    // Both the level and the value it leads to are queued, here the new cooking time.
    EXPECT_EQ(UserDataSyncTask.DataNeedSync["Pan_Burger_Up"].Int(), 2);
    EXPECT_EQ(UserDataSyncTask.DataNeedSync["TimeCookBurger"].Number(), CookSeconds(Pan));
    // Returns the upgraded items once and forgets them, so the next call gives an empty set.
    EXPECT_EQ(TakeNewUpgrades(), std::set{Pan});
    EXPECT_TRUE(TakeNewUpgrades().empty());

    GameSetting.IDRestaurant = 1;
    constexpr int Table = 9;
    RaiseUpgradeLevel(*FindItem(Table));
    EXPECT_EQ(UpgradeLevel("Res1_DecoTable_Up"), 3) << "decorations should go straight to level 3";
    LoadFoodPrice();  // despite its name, stores all values of the restaurant's items, not only prices
    EXPECT_GT(Common.Res1_DecoTable_Bonus, 0);
    EXPECT_EQ(Storage().GetInt("Res1_DecoTable_Bonus"), Common.Res1_DecoTable_Bonus);
    EXPECT_EQ(Storage().GetFloat("TimeBurntDonut"), BurnSeconds(Pan));
}

TEST_F(ItemsTest, BoostersSpeedUpCookingButNotBurning) {
    GameSetting.IDRestaurant = 4;
    float cookTime = CookSeconds(Pan), burnTime = BurnSeconds(Pan);
    GameSetting.QuickPans() = true;
    EXPECT_EQ(CookSeconds(Pan), cookTime / 2);
    GameSetting.isUsingFaskcook = true;  // the booster that cooks everything in TimeBoostCook seconds
    GameSetting.TimeBoostCook = 1;
    // Quick pans are still on here, yet the result is 1 second and not 0.5: this booster replaces
    // the time instead of being combined with the other.
    EXPECT_EQ(CookSeconds(Pan), 1);
    EXPECT_EQ(BurnSeconds(Pan), burnTime);
}

TEST_F(ItemsTest, DishesCostAsMuchAsTheirIngredients) {
    EXPECT_GT(Dishes().size(), 100u);
    for (const Dish& dish : Dishes())
        for (int level : {1, 2, 3}) {
            // Prices follow the upgrade level, so the sum is formed anew for each level.
            SetAllLevels(level);
            int price = 0;
            // An ingredient number of 0 is an empty place and adds nothing.
            for (int item : dish.ingredients)
                if (item) price += ItemPrice(item, dish.restaurant);
            EXPECT_GT(price, 0) << "restaurant " << dish.restaurant << ", dish " << dish.id;
            EXPECT_EQ(PriceOfDish(dish.restaurant, dish.id), price)
                << "restaurant " << dish.restaurant << ", dish " << dish.id;
        }
}

TEST_F(ItemsTest, OnlySoldDishesCountTowardsAchievements) {
    constexpr int Restaurant = 7, DishId = 10;
    int price = PriceOfDish(Restaurant, DishId);
    // Asking for the price above must not count as a sale.
    EXPECT_FALSE(Storage().HasKey("ScoreType17"));  // the progress of the achievement for this dish
    EXPECT_EQ(RecordSale(Restaurant, DishId), price);
    GameSetting.DoubleCoins() = true;
    EXPECT_EQ(RecordSale(Restaurant, DishId), price * 2);
    // Counts dishes, not coins: the sale at double price adds 1 like the first, which makes 2.
    EXPECT_EQ(Storage().GetInt("ScoreType17"), 2);
    EXPECT_EQ(RecordSale(1, 99), 0);  // no such dish
    EXPECT_FALSE(TakeLoggedErrors().empty());
}
}  // namespace
