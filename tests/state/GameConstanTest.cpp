#include <gtest/gtest.h>

#include <limits>
#include <map>
#include <string>
#include <utility>

#include "platform/storage/KeyValueStore.h"
#include "state/AppHooks.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"

namespace {
class GameConstanTest : public testing::Test {
  protected:
    GameConstanTest() { Storage().DeleteAll(); }
    ~GameConstanTest() override {
        Storage().DeleteAll();
        GameSetting = {};
        AppHooks = previousHooks;
    }
    AppHooksState previousHooks = AppHooks;
};

TEST_F(GameConstanTest, HeartsStayBetweenZeroAndFive) {
    EXPECT_EQ(GameConstan.GetHeart(), 5);
    struct Case {
        int hearts, change, result;
    };
    // Stored numbers outside this range are corrected before the change.
    for (auto [hearts, change, result] : {Case{4, 3, 5}, Case{2, -9, 0}, Case{-1, 1, 1}, Case{9, -1, 4}}) {
        Storage().SetInt("PlayerHeart", hearts);
        GameConstan.AddHeart(change);
        EXPECT_EQ(Storage().GetInt("PlayerHeart"), result) << hearts << " hearts plus " << change;
    }
    GameConstan.SetHeart(7);
    EXPECT_EQ(Storage().GetInt("PlayerHeart"), 5);
}

TEST_F(GameConstanTest, BalancesMayBecomeNegativeButNeverOverflow) {
    int redrawCount = 0;
    std::string property;
    AppHooks.RedrawTopBarMap = [&] { ++redrawCount; };
    AppHooks.SetUserProperty = [&](const std::string& name, const std::string& value) {
        property = name + value;
    };
    GameSetting.IDWorldMap = 2;
    GameConstan.SetCoin(30);
    EXPECT_EQ(redrawCount, 1);
    const bool refresh = true;  // redraws the coins and gems on the screen
    GameConstan.AddCoin(-50, !refresh);
    EXPECT_EQ(GameConstan.GetCoin(), -20);
    EXPECT_EQ(Storage().GetInt("PlayerCoins2"), -20);  // the copy for world 2
    EXPECT_EQ(property, "PlayerCoins-20");
    EXPECT_EQ(redrawCount, 1);
    GameConstan.SetGem(std::numeric_limits<int>::max());
    GameConstan.AddGem(5, refresh);
    EXPECT_GT(GameConstan.GetGem(), 0);
    EXPECT_EQ(redrawCount, 3);
}

TEST_F(GameConstanTest, VersionsAreComparedPartByPart) {
    struct Case {
        const char *oldVersion, *newVersion;
        bool isNewer;
    };
    for (auto [oldVersion, newVersion, isNewer] :
         {Case{"1.0.9", "1.0.10", true}, Case{"1.1", "1.0.9", false}, Case{"1.2", "1.2", false},
          Case{"1.2.0", "1.2", false}, Case{"1.2", "1.2.0", true}, Case{"1.2", "", false}, Case{"", "1.2", false},
          Case{"1.2", "1.x", false}, Case{"1.2", "1.3.", false}, Case{"1.2", "99999999999", false}})
        EXPECT_EQ(GameConstan.compareString(oldVersion, newVersion), isNewer)
            << oldVersion << " and " << newVersion;
}

// MAX_LEVEL is "level-star". Its level is counted through all worlds: 70 levels in the first, 90 in the second.
TEST_F(GameConstanTest, TheLastUnlockedLevelIsNumberedWithinItsWorld) {
    for (auto [stored, expected] : {std::pair{"161-3", "1-3"},
                                    {"160-1", "90-1"},
                                    {"75-2", "5-2"},
                                    {"70-1", "70-1"},
                                    {"", "1-1"},
                                    {"12", "1-1"},
                                    {"a-b", "1-1"}}) {
        Storage().SetString("MAX_LEVEL", stored);
        EXPECT_EQ(GameConstan.getMaxLevelPassed(), expected) << stored;
    }
}

// CheckIDAdmob stores the ad settings from the web host, unless their version ("idadmob") is the same as before. In
// both cases, it then starts the ads.
TEST_F(GameConstanTest, AdSettingsChangeOnlyWithTheirVersion) {
    AdSettings ads;
    AppHooks.StartAds = [&](const AdSettings& settings) { ads = settings; };
    GameConstan.CheckIDAdmob(nullptr);  // nothing came from the web host
    EXPECT_FALSE(ads.interstitial || ads.mediation);

    std::map<std::string, std::string> remoteSettings{
        {"idadmob", "1"}, {"android_reward", "a"}, {"mediation_type", "1"}};
    GameConstan.CheckIDAdmob(&remoteSettings);
    EXPECT_EQ(ads.reward, "a");
    EXPECT_EQ(ads.mediation, 1);
    remoteSettings["android_reward"] = "b";
    GameConstan.CheckIDAdmob(&remoteSettings);
    EXPECT_EQ(ads.reward, "a");
    remoteSettings["idadmob"] = "2";
    remoteSettings["mediation_type"] = "soon";  // ignored, because it isn't a number
    GameConstan.CheckIDAdmob(&remoteSettings);
    EXPECT_EQ(ads.reward, "b");
    EXPECT_EQ(ads.mediation, 1);
}
}  // namespace
