#include "worldmap/KeyGates.h"

#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"

namespace {
// The second and third restaurant of the first world, and the first one of the second world.
constexpr int Breakfast = 2, Burger = 3, Seafood = 4;

class KeyGatesTest : public testing::Test {
  protected:
    KeyGatesTest() { Reset(); }
    ~KeyGatesTest() override { Reset(); }
    static void Reset() {
        Storage().DeleteAll();
        GameSetting = {};
        GameSetting.IDWorldMap = 1;
    }
    static int NextGate(int world) { return Storage().GetInt("LevelKeyLock" + std::to_string(world), 11); }
};

TEST_F(KeyGatesTest, AGateUnlocksTenLevelsOnce) {
    Storage().SetInt("LevelKeyLock1", 21);
    Storage().SetInt("UnlockRes2", 1);
    Storage().SetInt("CurentKey1", 19);
    EXPECT_FALSE(KeyGates::UnlockLevels(1));
    Storage().SetInt("CurentKey1", 20);
    EXPECT_TRUE(KeyGates::UnlockLevels(1));
    EXPECT_EQ(NextGate(1), 31);
    EXPECT_EQ(GameSetting._indexLevelKey, 31);
    EXPECT_EQ(Storage().GetString("Unlock121"), "Ok");  // world 1, level 21
    EXPECT_FALSE(KeyGates::UnlockLevels(1)) << "a second tap should not open the next gate";
}

TEST_F(KeyGatesTest, AGateBeforeARestaurantOpensTogetherWithIt) {
    Storage().SetInt("CurentKey1", 12);  // having more keys than needed is fine
    EXPECT_FALSE(KeyGates::UnlockLevels(1));
    EXPECT_FALSE(KeyGates::OpenRestaurant(Burger)) << "this restaurant is behind a later gate";
    EXPECT_TRUE(KeyGates::OpenRestaurant(Breakfast));
    EXPECT_EQ(NextGate(1), 21);
    EXPECT_FALSE(KeyGates::OpenRestaurant(Breakfast)) << "a second tap should change nothing";
}

TEST_F(KeyGatesTest, TheFirstRestaurantOfAWorldOpensNoGate) {
    Storage().SetInt("Levels2", 8);  // progress synced from another device
    Storage().SetInt("CurentKey2", 7);
    EXPECT_TRUE(KeyGates::OpenRestaurant(Seafood));
    EXPECT_EQ(NextGate(2), 11);
    EXPECT_EQ(Storage().GetInt("Levels2"), 8);
}

TEST_F(KeyGatesTest, GatesMissingFromASavedGameAreRestored) {
    struct Case {
        int currentLevel, nextGate;
    };
    for (auto [currentLevel, nextGate] : {Case{1, 11}, {11, 11}, {12, 21}, {41, 41}, {42, 51}, {70, 71}}) {
        Reset();
        Storage().SetInt("Levels1", currentLevel);
        for (int won = 1; won < currentLevel; ++won)
            Storage().SetString("GetKeyDone_1_" + std::to_string(won), "ok");
        KeyGates::Load(1);
        EXPECT_EQ(GameSetting._indexLevelKey, nextGate) << currentLevel;
        EXPECT_EQ(NextGate(1), nextGate) << currentLevel;
        EXPECT_EQ(GameSetting.CurentKey, currentLevel - 1);
        EXPECT_EQ(Storage().HasKey("UnlockRes2"), currentLevel > 11) << currentLevel;
        EXPECT_EQ(Storage().HasKey("UnlockRes3"), currentLevel > 41) << currentLevel;
    }
}

TEST_F(KeyGatesTest, TheLastGateUnlocksNoLevels) {
    Storage().SetInt("LevelKeyLock1", 71);
    Storage().SetInt("UnlockRes2", 1), Storage().SetInt("UnlockRes3", 1);
    Storage().SetInt("CurentKey1", 70);
    EXPECT_FALSE(KeyGates::UnlockLevels(1));
    EXPECT_EQ(NextGate(1), 71);
}
}  // namespace
