// Tests how the balance tables are read: from the shipped database, and from small ones made here.
#include <gtest/gtest.h>
#include <sqlite3.h>

#include <array>
#include <cmath>
#include <filesystem>
#include <string>

#include "platform/base/Calendar.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/storage/KeyValueStore.h"
#include "state/AdLimits.h"
#include "state/Common.h"
#include "state/ConnectDB.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Prices.h"
#include "state/Restaurants.h"
#include "support/TempFolder.h"

namespace {
class Configuration : public testing::Test {
  protected:
    Configuration() { Reset(); }
    ~Configuration() override {
        Reset();
        SetClock(nullptr);
    }

    static void Reset() {
        GameSetting = {};
        GameConstan = {};
        Common = {};
        ConnectDB = {};
        Storage().DeleteAll();
    }

    static void ReadShippedDatabase() {
        ASSERT_TRUE(ConnectDB.tables.Read(TheDevice().AssetFolder() / GameConstan.dataLocal));
    }

    // Reads a database with the tables that are always required, after `sql` has added rows or more tables. The
    // digits in "GamePlay11" are the restaurant and the star to win.
    void ReadSmallDatabase(const std::string& sql) {
        std::filesystem::path file = folder / "small.db";
        sqlite3* database = nullptr;
        ASSERT_EQ(sqlite3_open(file.c_str(), &database), SQLITE_OK);
        std::string statements =
            "create table GamePlay11(Level, a, b, c, d, e, f, g, h, i, j, k, l);"
            "create table Cus_Order11(ID_Level, a, b, c, d, e);"
            "create table Upgrade_1(IdProduct, Rank, a, b, c, d, e, f, g, h); create table Shop(ID, a);" +
            sql;
        EXPECT_EQ(sqlite3_exec(database, statements.c_str(), nullptr, nullptr, nullptr), SQLITE_OK)
            << sqlite3_errmsg(database);
        sqlite3_close(database);
        ASSERT_TRUE(ConnectDB.tables.Read(file));
    }

    TempFolder folder;
};

TEST_F(Configuration, ShippedTablesAreReadWithoutErrors) {
    ReadShippedDatabase();
    GameSetting.IDWorldMap = 2;
    Storage().SetInt("Levels2", 61);
    ConnectDB.LoadDataGame();  // an error that a reader logs fails the test

    EXPECT_EQ(GameSetting.IDRestaurant, 6);  // has level 61 of the second world
    EXPECT_GT(Common.TimeWalkChar, 0);
    EXPECT_GT(Common.TimeWalkCus, Common.TimeWalkChar);
    for (int price : GameConstan.localPricePack) EXPECT_GT(price, 0);
    for (const std::string& product : GameConstan.IAP_COMBO) EXPECT_NE(product, "");
    for (int pack = 1; pack <= 6; ++pack)
        EXPECT_GT(GameSetting.GemsPackSales[pack], GameSetting.GemsPack[pack]);
    EXPECT_GT(GameSetting.GemPiggyMax, GameSetting.GemPiggyMin);
    EXPECT_EQ(GameSetting.Max_Day, 7);
    EXPECT_GT(GameSetting._infoDaily[6].Coin, 0);
    EXPECT_EQ(GameSetting.Language_Indonesian, 1);
    EXPECT_EQ(GameSetting.UnlockDecorate, 10);
}

TEST_F(Configuration, EveryLevelHasAGoalAndGuestsWhoOrder) {
    ReadShippedDatabase();
    for (const Restaurant& restaurant : Restaurants) {
        GameSetting.IDRestaurant = restaurant.id;
        GameSetting.IDWorldMap = restaurant.world;
        for (int rank : {1, 2, 3})
            for (int level = restaurant.firstLevel; level <= restaurant.lastLevel; ++level) {
                SCOPED_TRACE(testing::Message() << restaurant.theme << " " << level << ", star " << rank);
                GameSetting.RankLevel = rank;
                std::string table = std::to_string(restaurant.id) + std::to_string(rank);
                EXPECT_TRUE(ConnectDB.LoadInfoGameplay("Gameplay" + table, level));
                ConnectDB.LoadCusNum("Cus_Order" + table, level);
                GameSetting.TimeCreateCustomer = 0;
                ConnectDB.LoadTimeInitCus(level);
                EXPECT_GT(GameSetting.GOAL, 0);
                EXPECT_GT(GameSetting.calExtraTime, 0);
                EXPECT_GT(GameSetting.TimeCreateCustomer, 0);
                ASSERT_GE(GameSetting.Max_Cus, 2);
                for (auto& [number, customer] : GameSetting._infoCusLevel) {
                    EXPECT_EQ(customer.ID, number + 1);  // the shipped tables number the guests in order
                    EXPECT_GT(customer.IDFood1, 0);
                }
            }
    }
}

// Each served dish restores some of the guest's patience. The number of seconds is column 6 divided by column 12,
// counting from 0.
TEST_F(Configuration, ADivisorOfZeroRestoresAllPatience) {
    ReadSmallDatabase("insert into GamePlay11 values (1, 0, 2, 0, 6, 12, 20, 0, 1, 0, 0, 5, 0)");
    EXPECT_TRUE(ConnectDB.LoadInfoGameplay("GamePlay11", 1));
    EXPECT_TRUE(std::isinf(GameSetting.calExtraTime));
}

TEST_F(Configuration, LevelsWithoutARowChangeNothing) {
    ReadSmallDatabase("insert into GamePlay11 values (1, 0, 2, 0, 6, 12, 20, 0, 1, 0, 0, 5, 4)");
    EXPECT_TRUE(ConnectDB.LoadInfoGameplay("GAMEPLAY11", 1));  // case doesn't matter
    EXPECT_EQ(GameSetting.calExtraTime, 20 / 4);
    EXPECT_FALSE(ConnectDB.LoadInfoGameplay("GamePlay11", 2));
    EXPECT_EQ(GameSetting.GOAL, 12);
    EXPECT_EQ(TakeLoggedErrors().size(), 1);
}

// The columns are level, guest, three dishes and seat. The first world has the restaurants 1 to 3.
TEST_F(Configuration, OnlyTheFirstWorldUsesSeatsFromTheTable) {
    ReadSmallDatabase(
        "insert into Cus_Order11 values (1, 9, 3, 1, 0, 2), (2, 1, 1, 0, 0, 1), (1, 8, 2, 0, 0, 1)");
    for (int restaurant : {3, 4}) {
        GameSetting.IDRestaurant = restaurant;
        ConnectDB.LoadCusNum("Cus_Order11", 1);
        ASSERT_EQ(GameSetting.Max_Cus, 2);
        EXPECT_EQ(GameSetting._infoCusLevel[0].ID, 9);
        EXPECT_EQ(GameSetting._infoCusLevel[1].IDFood1, 2);
        EXPECT_EQ(GameSetting._infoCusLevel[0].IDPos, restaurant == 3 ? 2 : 0);
    }
    ConnectDB.LoadCusNum("Cus_Order11", 3);
    EXPECT_EQ(GameSetting.Max_Cus, 0);
    EXPECT_TRUE(GameSetting._infoCusLevel.empty());
}

// Older versions of the game also download new tables. A guest whose dish can't be cooked would leave, and the level
// could never be won.
TEST_F(Configuration, GuestsDrinkInsteadOfEatingDishesOfLaterVersions) {
    ReadSmallDatabase("insert into Cus_Order11 values (1, 1, 2, 99, 0, 1), (1, 2, 98, 0, 0, 1)");
    GameSetting.IDRestaurant = 2;
    ConnectDB.LoadCusNum("Cus_Order11", 1);
    const InfoCustomer &first = GameSetting._infoCusLevel[0], &second = GameSetting._infoCusLevel[1];
    EXPECT_EQ((std::array{first.IDFood1, first.IDFood2, first.IDFood3}), (std::array{2, DrinkId, 0}));
    EXPECT_EQ((std::array{second.IDFood1, second.IDFood2, second.IDFood3}), (std::array{DrinkId, 0, 0}));
}

// SpeedChar lacks a column, DailyBonus contains a word instead of a number, and most other tables are missing.
TEST_F(Configuration, BrokenTablesAffectOnlyTheirOwnValues) {
    ReadSmallDatabase(
        "create table SpeedChar(Id, a); insert into SpeedChar values (1, 0.1);"
        "create table DailyBonus(ID, a, b, c); insert into DailyBonus values (1, 'many', 5, '30');");
    ConnectDB.LoadDataGame();
    EXPECT_EQ(GameSetting._infoDaily[0].Coin, 0);
    EXPECT_EQ(GameSetting._infoDaily[0].Gem, 5);
    EXPECT_EQ(GameSetting._infoDaily[0].Heart, 30);
    EXPECT_FALSE(TakeLoggedErrors().empty());
}

// Columns 0 and 1 are the item and its upgrade level. Column 2 is the cooking time or the price, column 8 the time
// until the food burns.
TEST_F(Configuration, ItemsWithoutARowAreFreeAndCookInstantly) {
    ReadSmallDatabase(
        "insert into Upgrade_1 values (2, 1, 5, 0, 0, '', 0, 0, 10, 2), (3, 1, 7, 0, 0, '', 0, 0, 0, 0)");
    GameSetting.IDRestaurant = 1;
    EXPECT_EQ(ConnectDB.GetCookingTime(2, 1), (std::array<float, 2>{5, 10}));
    EXPECT_EQ(ConnectDB.GetPriceFood(3, 1), 7);
    EXPECT_EQ(ConnectDB.GetCookingTime(2, 2), (std::array<float, 2>{0, 0}));
    EXPECT_EQ(ConnectDB.GetPriceFood(4, 1), 0);
    EXPECT_EQ(TakeLoggedErrors().size(), 2);
}

TEST_F(Configuration, DoubledWinsAreAvailableAgainTheNextDay) {
    struct Case {
        const char* usedUp;  // when the last doubled win of a day was used
        int winsLeft;
    };
    SetClock([] { return DateTime::Of(2026, 3, 1, 0, 10); });
    // An unreadable time counts as now.
    for (auto [usedUp, winsLeft] : {Case{"2026-03-01 00:05:00", 0}, Case{"2026-02-28 23:55:00", 5},
                                    Case{"2025-03-01 00:05:00", 5}, Case{"yesterday", 0}}) {
        GameSetting._countDoubleCoin = 0;  // how many wins can still be doubled today
        GameSetting._maxDoubleCoin = 5;
        Storage().SetString("MaxDoubleCoin", usedUp);
        Storage().SetInt("_countDoubleCoin", 0);
        ConnectDB.CheckMaxDoubleCoin();
        EXPECT_EQ(GameSetting._countDoubleCoin, winsLeft) << usedUp;
        EXPECT_EQ(Storage().HasKey("MaxDoubleCoin"), winsLeft == 0) << usedUp;
    }
    Storage().DeleteAll();
    Storage().SetInt("_countDoubleCoin", 2);
    ConnectDB.CheckMaxDoubleCoin();
    EXPECT_EQ(GameSetting._countDoubleCoin, 2);

    DoubledWinAdLimit::RecordWatched();
    EXPECT_EQ(DoubledWinAdLimit::Remaining(), 1);
    SetClock([] { return DateTime::Of(2026, 3, 2, 0, 10); });  // the game is still running after midnight
    EXPECT_EQ(DoubledWinAdLimit::Remaining(), 5);
    for (int winsLeft : {4, 3, 2, 1, 0, 0}) {
        DoubledWinAdLimit::RecordWatched();
        EXPECT_EQ(DoubledWinAdLimit::Remaining(), winsLeft);
    }
}

TEST_F(Configuration, StarsAreLoadedUpToTheCurrentLevel) {
    GameSetting.IDWorldMap = 1;
    Storage().SetInt("Levels1", 5);
    Storage().SetInt("RankLevel_1_5", 2);
    Storage().SetInt("RankLevel_1_6", 3);
    ConnectDB.InitStar();
    ASSERT_EQ(GameSetting.LstStar.size(), 70);
    EXPECT_EQ(GameSetting.LstStar[4], 2);
    EXPECT_EQ(GameSetting.LstStar[5], 0);
}
}  // namespace
