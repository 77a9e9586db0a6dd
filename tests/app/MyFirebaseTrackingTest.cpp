#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "app/MyFirebase.h"
#include "app/MyFirebaseTracking.h"
#include "app/Pay.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "support/Playthrough.h"
#include "support/RecordedAnalytics.h"
#include "upgrades/ItemUpgrade.h"

namespace {
constexpr bool NoRefresh = false;  // doesn't redraw the wallets on screen

class Tracking : public testing::Test {
  protected:
    Tracking()
        : previousAnalytics(std::exchange(TheAnalytics(), std::make_unique<RecordedAnalytics>(recorded))) {
        MyFirebase = {};
    }
    ~Tracking() override {
        TheAnalytics() = std::move(previousAnalytics);
        MyFirebase = {};
    }
    void StartAnalytics() {
        MyFirebase.IsFirebaseReady();  // starts the analytics
        recorded.startCallback(true);  // the start succeeded
    }
    bool WasSentOnce(const std::string& event) const {
        return std::ranges::count(recorded.events, event) == 1;
    }

    RecordedEvents recorded;
    Playthrough play{{}};
    std::unique_ptr<Analytics> previousAnalytics;
};
}  // namespace

// Despite its name, TrackCoinChange also adds or takes the coins.
TEST_F(Tracking, WalletChangesDoNotWaitForAnalytics) {
    MyFirebaseTracking::TrackCoinChange("GIFT", "", "", 1000, NoRefresh);
    EXPECT_EQ(GameConstan.GetCoin(), 1000);
    EXPECT_TRUE(recorded.events.empty());

    recorded.startCallback(true);  // the analytics, which the first change started, is ready now
    MyFirebaseTracking::TrackCoinChange("UPGRADE", "REST_1", "", -150, NoRefresh);
    EXPECT_EQ(GameConstan.GetCoin(), 850);
    EXPECT_TRUE(WasSentOnce(R"(CoinChange {"change_type":"UPGRADE","desc":"REST_1","detail":"",)"
                            R"("value_change":"-150","value_after":850,"value_before":1000})"));
}

TEST_F(Tracking, WalletChangesNameTheirLocation) {
    StartAnalytics();
    GameSetting.IDRestaurant = 1;
    for (auto [scene, location] :
         std::map<std::string, std::string>{{"Map2", "MAP"}, {"Resort", "MAP"}, {"Donut", "GAMEPLAY"}}) {
        TheStage().Open(scene);
        TheStage().Step();
        recorded.events.clear();
        MyFirebaseTracking::TrackGemChange("GIFT", "", "", 1, NoRefresh);
        ASSERT_FALSE(recorded.events.empty());
        EXPECT_NE(recorded.events.front().find("\"location\":\"" + location + "\""), std::string::npos)
            << recorded.events.front();
    }
}

TEST_F(Tracking, UpgradesLogChangesOfZeroButSpinsDoNot) {
    StartAnalytics();
    auto countChanges = [this](const std::string& change) {
        return std::ranges::count_if(recorded.events, [&](auto& event) { return event.starts_with(change); });
    };
    ItemUpgrade upgrade = UpgradesOf(1).front();
    upgrade.forSale = true;
    upgrade.gems = 0;
    for (int coins : {0, 150}) {
        upgrade.coins = coins;
        GameConstan.SetCoin(150);
        recorded.events.clear();
        BuyUpgrade(upgrade, [] {});
        EXPECT_EQ(GameConstan.GetCoin(), 150 - coins);
        for (const char* change : {"CoinChange", "GemChange"}) EXPECT_EQ(countChanges(change), 1) << coins;
    }
    recorded.events.clear();
    Pay({.coins = 0, .reason = "SPIN_WHEEL"}, [] {});
    EXPECT_EQ(countChanges("CoinChange") + countChanges("GemChange"), 0);
}

// The rank of a level is the star that the player is trying to win: 1 to 3.
TEST_F(Tracking, LevelsAreNamedByRestaurantRankAndNumber) {
    StartAnalytics();
    GameSetting.IDWorldMap = 1;
    GameSetting.IDRestaurant = 2;
    GameSetting.RankLevel = 1;
    GameSetting.Num_Levels = 17;  // the seventh level of this restaurant
    // The event contains the current level, even if the caller passes another "level".
    MyFirebaseTracking::LevelStart(Json::Object{{"level", "another"}, {"hearts", 4}});
    EXPECT_EQ(recorded.events,
              (std::vector<std::string>{
                  R"(LevelStart_2_1_0017 {"level":17,"hearts":4,"res_id":2,"res_level_id":"7","sceneName":""})",
                  "LAST_LEVEL_PLAY=2_1_0017"}));  // a user property
    // Also checks that a bool is sent as text.
    const bool isPremium = true;
    MyFirebaseTracking::StoreOpened("gems", isPremium);
    EXPECT_NE(recorded.events.back().find(R"("isPremium":"True")"), std::string::npos);
}
