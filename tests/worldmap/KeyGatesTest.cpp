#include <gtest/gtest.h>

#include <string>

#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "support/RestaurantNumbers.h"
#include "worldmap/KeyGates.h"

namespace {
// The tests read and write the player's progress in storage. For world 1, "Levels1" is the current level,
// "CurentKey1" the number of keys that the player has, and "LevelKeyLock1" the first level behind the next gate.
// "UnlockRes2" exists if restaurant 2 is open.
class KeyGatesTest : public testing::Test {
  protected:
    KeyGatesTest() { Reset(); }
    ~KeyGatesTest() override { Reset(); }
    static void Reset() {
        Storage().DeleteAll();
        GameSetting = {};
        GameSetting.IDWorldMap = 1;
    }
    static int StoredNextGate(int world) {
        return Storage().GetInt("LevelKeyLock" + std::to_string(world), 11);
    }
};

TEST_F(KeyGatesTest, AGateUnlocksTenLevelsOnce) {
    Storage().SetInt("LevelKeyLock1", 21);
    Storage().SetInt("UnlockRes2", 1);
    Storage().SetInt("CurentKey1", 19);
    EXPECT_FALSE(KeyGates::UnlockLevels(1)) << "the gate at level 21 should need 20 keys";
    Storage().SetInt("CurentKey1", 20);
    EXPECT_TRUE(KeyGates::UnlockLevels(1));
    EXPECT_EQ(StoredNextGate(1), 31);
    EXPECT_EQ(GameSetting._indexLevelKey, 31);
    EXPECT_EQ(Storage().GetString("Unlock121"), "Ok");  // world 1, level 21
    EXPECT_FALSE(KeyGates::UnlockLevels(1)) << "a second tap should not open the next gate";
}

TEST_F(KeyGatesTest, AGateBeforeARestaurantOpensTogetherWithIt) {
    Storage().SetInt("CurentKey1", 12);  // having more keys than needed is fine
    EXPECT_FALSE(KeyGates::UnlockLevels(1)) << "only OpenRestaurant should open this gate";
    EXPECT_FALSE(KeyGates::OpenRestaurant(BurgerTerrace)) << "this restaurant is behind a later gate";
    EXPECT_TRUE(KeyGates::OpenRestaurant(BreakfastHouse));
    EXPECT_EQ(StoredNextGate(1), 21);
    EXPECT_FALSE(KeyGates::OpenRestaurant(BreakfastHouse)) << "a second tap should change nothing";
}

TEST_F(KeyGatesTest, TheFirstRestaurantOfAWorldOpensNoGate) {
    Storage().SetInt("Levels2", 8);  // progress synced from another device
    Storage().SetInt("CurentKey2", 7);
    EXPECT_TRUE(KeyGates::OpenRestaurant(SeafoodKitchen));
    EXPECT_EQ(StoredNextGate(2), 11);
    EXPECT_EQ(Storage().GetInt("Levels2"), 8);
}

TEST_F(KeyGatesTest, EnteringAWorldRepairsGapsInASavedGame) {
    struct Case {
        int currentLevel, nextGate;
    };
    for (auto [currentLevel, nextGate] : {Case{1, 11}, {11, 11}, {12, 21}, {41, 41}, {42, 51}, {70, 71}}) {
        Reset();
        Storage().SetInt("Levels1", currentLevel);
        SCOPED_TRACE("current level " + std::to_string(currentLevel));
        for (int level = 1; level < currentLevel; ++level)  // the player has won the key of each earlier level
            Storage().SetString("GetKeyDone_1_" + std::to_string(level), "ok");
        KeyGates::EnterWorld(1);
        EXPECT_EQ(GameSetting._indexLevelKey, nextGate);
        EXPECT_EQ(StoredNextGate(1), nextGate);
        EXPECT_EQ(GameSetting.CurentKey, currentLevel - 1);
        EXPECT_EQ(Storage().HasKey("UnlockRes2"), currentLevel > 11);
        EXPECT_EQ(Storage().HasKey("UnlockRes3"), currentLevel > 41);
    }
}

TEST_F(KeyGatesTest, LevelsAddedToTheEndOfAWorldOpenForPlayersWhoHadFinishedIt) {
    Storage().SetInt("Levels1", 60);  // the last level when the player won it
    Storage().SetInt("RankLevel_1_60", 3);
    KeyGates::EnterWorld(1);
    EXPECT_EQ(Storage().GetInt("Levels1"), 61);
    Storage().SetInt("RankLevel_1_70", 3);  // still the last level
    Storage().SetInt("Levels1", 70);
    KeyGates::EnterWorld(1);
    EXPECT_EQ(Storage().GetInt("Levels1"), 70);
}

TEST_F(KeyGatesTest, WithAllGatesOpenNothingIsLeftToUnlock) {
    Storage().SetInt("LevelKeyLock1", 71);  // world 1 has 70 levels
    Storage().SetInt("UnlockRes2", 1);
    Storage().SetInt("UnlockRes3", 1);
    Storage().SetInt("CurentKey1", 70);
    EXPECT_FALSE(KeyGates::UnlockLevels(1));
    EXPECT_EQ(StoredNextGate(1), 71);
}
}  // namespace
