// Items, their levels and the dishes made from them, with the database that the game ships.
#include "state/Items.h"

#include <fstream>
#include <set>
#include <sstream>

#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/storage/KeyValueStore.h"
#include "state/Common.h"
#include "state/ConnectDB.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Prices.h"
#include "state/UserDataSyncTask.h"

namespace {
class ItemsTest : public testing::Test {
  protected:
    ItemsTest() {
        Reset();
        EXPECT_TRUE(ConnectDB.tables.Read(TheDevice().AssetFolder() / GameConstan.dataLocal));
    }
    ~ItemsTest() override { Reset(); }
    static void Reset() {
        GameSetting = {}, Common = {}, ConnectDB = {}, UserDataSyncTask = {};
        Storage().DeleteAll();
    }
    static void SetAllLevels(int level) {
        for (const Item& item : Items)
            if (!item.levelKey.empty()) Storage().SetInt(std::string(item.levelKey), level);
    }
};

TEST_F(ItemsTest, EveryItemHasAnEffectAtEachUpgradeLevel) {
    std::set<std::string_view> keys;
    for (const Item& item : Items)
        EXPECT_TRUE(item.levelKey.empty() || keys.insert(item.levelKey).second) << item.levelKey;

    for (int level : {1, 2, 3}) {
        SetAllLevels(level);
        for (const Item& item : Items) {
            if (!item.product) continue;
            SCOPED_TRACE(testing::Message() << item.restaurant << ", " << item.product << ", level " << level);
            GameSetting.IDRestaurant = item.restaurant;
            bool cooks = item.kind == ItemKind::Machine || item.kind == ItemKind::Pan;
            float value = cooks ? CookSeconds(item.product)
                                : static_cast<float>(ItemPrice(item.product, item.restaurant));
            EXPECT_TRUE(value > 0 || item.kind == ItemKind::Decoration);
            EXPECT_TRUE(item.kind != ItemKind::Pan || BurnSeconds(item.product) > value);
        }
    }
}

TEST_F(ItemsTest, UpgradeLevelsAreBetweenOneAndThree) {
    EXPECT_EQ(UpgradeLevel("Res8_Khoai_Up"), 1);
    for (auto [stored, level] : {std::pair{0, 1}, {2, 2}, {9, 3}}) {
        Storage().SetInt("Res8_Khoai_Up", stored);
        EXPECT_EQ(UpgradeLevel("Res8_Khoai_Up"), level);
        EXPECT_EQ(UpgradeLevel(9, 6), level);
    }
    EXPECT_EQ(UpgradeLevel("Meat_up"), 1);
    EXPECT_EQ(UpgradeLevel(3, 7), 1);
    EXPECT_EQ(TakeLoggedErrors().size(), 2);
}

TEST_F(ItemsTest, UpgradesReachTheKitchenAndTheServer) {
    GameSetting.IDRestaurant = 3;
    float previousTime = CookSeconds(2);
    RaiseUpgradeLevel(2);
    EXPECT_EQ(UpgradeLevel("Pan_Burger_Up"), 2);
    EXPECT_LT(CookSeconds(2), previousTime);
    EXPECT_EQ(UserDataSyncTask.DataNeedSync["Pan_Burger_Up"].Int(), 2);
    EXPECT_EQ(UserDataSyncTask.DataNeedSync["TimeCookBurger"].Number(), CookSeconds(2));
    EXPECT_EQ(TakeNewUpgrades(), std::set{2});
    EXPECT_TRUE(TakeNewUpgrades().empty());

    GameSetting.IDRestaurant = 1;
    RaiseUpgradeLevel(9);
    EXPECT_EQ(UpgradeLevel("Res1_DecoTable_Up"), 3);
    LoadFoodPrice();
    EXPECT_GT(Common.Res1_DecoTable_Bonus, 0);
    EXPECT_EQ(Storage().GetInt("Res1_DecoTable_Bonus"), Common.Res1_DecoTable_Bonus);
    EXPECT_EQ(Storage().GetFloat("TimeBurntDonut"), BurnSeconds(2));
}

TEST_F(ItemsTest, BoostersSpeedUpCookingButNotBurning) {
    GameSetting.IDRestaurant = 4;
    float cookTime = CookSeconds(2), burnTime = BurnSeconds(2);
    GameSetting.isNoTimer = true;
    EXPECT_EQ(CookSeconds(2), cookTime / 2);
    GameSetting.isUsingFaskcook = true;
    GameSetting.TimeBoostCook = 1;
    EXPECT_EQ(CookSeconds(2), 1);
    EXPECT_EQ(BurnSeconds(2), burnTime);
}

TEST_F(ItemsTest, DishesCostAsMuchAsTheirIngredients) {
    EXPECT_GT(Dishes().size(), 100u);
    for (const Dish& dish : Dishes())
        for (int level : {1, 2, 3}) {
            SetAllLevels(level);
            int price = 0;
            for (int product : dish.products)
                if (product) price += ItemPrice(product, dish.restaurant);
            EXPECT_GT(price, 0) << dish.restaurant << ", " << dish.id;
            EXPECT_EQ(PriceOfDish(dish.restaurant, dish.id), price) << dish.restaurant << ", " << dish.id;
        }
}

TEST_F(ItemsTest, OnlySoldDishesCountTowardsAchievements) {
    int price = PriceOfDish(7, 10);
    EXPECT_FALSE(Storage().HasKey("ScoreType17"));
    EXPECT_EQ(SellDish(7, 10), price);
    GameSetting.isNoPrice = true;
    EXPECT_EQ(SellDish(7, 10), price * 2);
    EXPECT_EQ(Storage().GetInt("ScoreType17"), 2);
    EXPECT_EQ(SellDish(1, 99), 0);
    EXPECT_FALSE(TakeLoggedErrors().empty());
}
}  // namespace
