#include "worldmap/KeyGates.h"

#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"

namespace {
class KeyGatesTest : public testing::Test {
  protected:
    KeyGatesTest() { Reset(); }
    ~KeyGatesTest() override { Reset(); }
    static void Reset() {
        Storage().DeleteAll();
        GameSetting = {};
        GameSetting.IDWorldMap = 1;
    }
    static int Lock(int world) { return Storage().GetInt("LevelKeyLock" + std::to_string(world), 11); }
};

TEST_F(KeyGatesTest, ALockOpensTenLevelsOnce) {
    Storage().SetInt("LevelKeyLock1", 21);
    Storage().SetInt("UnlockRes2", 1);
    Storage().SetInt("CurentKey1", 19);
    EXPECT_FALSE(KeyGates::UnlockLevels(1));
    Storage().SetInt("CurentKey1", 20);
    EXPECT_TRUE(KeyGates::UnlockLevels(1));
    EXPECT_EQ(Lock(1), 31);
    EXPECT_EQ(GameSetting._indexLevelKey, 31);
    EXPECT_EQ(Storage().GetString("Unlock121"), "Ok");
    EXPECT_FALSE(KeyGates::UnlockLevels(1)) << "a second tap must not open the next lock";
}

TEST_F(KeyGatesTest, ALockWithARestaurantOpensOnlyTogetherWithIt) {
    Storage().SetInt("CurentKey1", 12);  // having more keys than needed is fine
    EXPECT_FALSE(KeyGates::UnlockLevels(1));
    EXPECT_FALSE(KeyGates::OpenRestaurant(3));
    EXPECT_TRUE(KeyGates::OpenRestaurant(2));
    EXPECT_EQ(Lock(1), 21);
    EXPECT_FALSE(KeyGates::OpenRestaurant(2));
}

TEST_F(KeyGatesTest, TheFirstRestaurantOfAWorldKeepsTheLockClosed) {
    Storage().SetInt("Levels2", 8);  // progress synced from another device
    Storage().SetInt("CurentKey2", 7);
    EXPECT_TRUE(KeyGates::OpenRestaurant(4));
    EXPECT_EQ(Lock(2), 11);
    EXPECT_EQ(Storage().GetInt("Levels2"), 8);
}

TEST_F(KeyGatesTest, ASavedGameWithoutLocksOpensThoseThePlayerHasPassed) {
    struct Case {
        int newest, lock;
    };
    for (auto [newest, lock] : {Case{1, 11}, {11, 11}, {12, 21}, {41, 41}, {42, 51}, {70, 71}}) {
        Reset();
        Storage().SetInt("Levels1", newest);
        for (int won = 1; won < newest; ++won)
            Storage().SetString("GetKeyDone_1_" + std::to_string(won), "ok");
        KeyGates::Load(1);
        EXPECT_EQ(GameSetting._indexLevelKey, lock) << newest;
        EXPECT_EQ(Lock(1), lock) << newest;
        EXPECT_EQ(GameSetting.CurentKey, newest - 1);
        EXPECT_EQ(Storage().HasKey("UnlockRes2"), newest > 11) << newest;
        EXPECT_EQ(Storage().HasKey("UnlockRes3"), newest > 41) << newest;
    }
}

TEST_F(KeyGatesTest, NothingLiesBehindTheLastLock) {
    Storage().SetInt("LevelKeyLock1", 71);
    Storage().SetInt("UnlockRes2", 1), Storage().SetInt("UnlockRes3", 1);
    Storage().SetInt("CurentKey1", 70);
    EXPECT_FALSE(KeyGates::UnlockLevels(1));
    EXPECT_EQ(Lock(1), 71);
}
}  // namespace
