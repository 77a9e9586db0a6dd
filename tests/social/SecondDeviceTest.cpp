// Plays a short career on a tablet and continues it on a new phone. UserDataUtils::SetInt syncs a value, while
// Storage().SetInt only stores it. On a single device, nobody notices the difference.
#include <gtest/gtest.h>

#include <algorithm>
#include <string>
#include <vector>

#include "app/LevelSetup.h"
#include "level/GameManage.h"
#include "popups/UIPopup.h"
#include "resort/ManageResort.h"
#include "resort/TutorialDecorate.h"
#include "social/CloudProgress.h"
#include "state/Achievements.h"
#include "state/Items.h"
#include "support/Devices.h"
#include "support/RestaurantNumbers.h"
#include "support/SkipMapTutorials.h"

namespace {
// The state of the sync, and prices, times and bonuses, which the game works out again from its tables.
bool StaysOnDevice(const std::string& key) {
    auto isValueOf = [&](const Item& item) { return key == item.valueKey || key == item.burnTimeKey; };
    return UserDataSyncTaskState::IsDeviceKey(key) || key.starts_with("SYNC_") ||
           std::ranges::any_of(Items, isValueOf);
}

struct SecondDevice : Devices {
    static constexpr int CurrentLevel = 20, NextGate = 21, Win = 1, Lose = 2;

    // The player has the means for everything below and has seen the tutorials that would get in the way.
    static void Prepare() {
        UserDataUtils::SetInt("Levels1", CurrentLevel);
        UserDataUtils::SetInt("LevelKeyLock1", NextGate);
        for (const char* tutorial :
             {"TutorialMap", "TutorialUpgrade", "UnlockNofire", "Decorate", "TusD", "ChangeD"})
            UserDataUtils::SetString(tutorial, "Ok");
        SkipMapTutorials();
        GameConstan.SetCoin(50'000);
        GameConstan.SetGem(500);
        AddScoreAchiment(9, 130);  // earns an award
    }
    void PlayLevel(int result) {
        ASSERT_TRUE(LoadLevel(BreakfastHouse, CurrentLevel, /*rank=*/1));
        TheStage().Open("Breakfast");
        ASSERT_TRUE(play.AdvanceUntil([] { return GameSetting.isStartGame; }, 30s));
        GameManage::Instance()->TestButton(result);  // ends the level at once
        play.Advance(10s);
    }
    void Tap(const std::vector<std::string>& buttons) {
        for (const std::string& button : buttons) {
            play.Tap(button);
            play.Advance(4s);
        }
    }
    void Visit(const std::string& screen, const std::vector<std::string>& buttons) {
        SCOPED_TRACE(screen);
        OpenPopup(screen);
        play.Advance(1s);
        Tap(buttons);
        while (TopPopup()) {
            TopPopup()->HidePopup();
            play.Advance(1s);
        }
    }
    void RebuildTheHotel() {  // in its second style, which is free, and then in its third
        TheStage().Open("Resort");
        play.Advance(0.1s);
        TutorialDecorate::Instance()->CancelAllCalls();  // so that no tutorial step blocks taps
        play.Advance(1.4s);
        Tap({"button-missions", "mission-1/do", "style-2", "button-confirm", "missions/button-close"});
        ManageResort::Instance()->OpenStyles(*ManageResort::Instance()->Item(1));
        play.Advance(1s);
        Tap({"style-3", "button-confirm"});
    }
};
}  // namespace

TEST_F(SecondDevice, HasEverythingThatThePlayerAchieved) {
    SwitchTo("tablet");
    Storage().SetString("SYNC_USERNAME", "noah");
    Prepare();
    Sync();
    PlayLevel(Win);
    PlayLevel(Lose);
    TheStage().Open("Map1");
    play.Advance(1s);
    Visit("name", {"button-ok"});
    Visit("achievements", {"award/claim"});
    Visit("daily-bonus", {"daily-bonus/button-claim"});
    Visit("outfits", {"outfit-1/buy", "outfit-1/wear"});
    Visit("shop", {"tab-boosters", "booster-1/buy", "message-yes"});
    Visit("upgrade", {"upgrade/button-upgrade"});
    Visit("spin-wheel", {"button-spin"});
    RebuildTheHotel();
    play.Advance(6s);
    const std::string progress = LocalProgress();
    EXPECT_EQ(ServerProgress(), progress);
    const std::vector<std::string> keys = Storage().Keys();

    SwitchTo("phone");
    Storage().SetString("SYNC_USERNAME", "noah");
    Sync();
    ASSERT_TRUE(UseCloudProgress());
    EXPECT_EQ(LocalProgress(), progress);
    for (const std::string& key : keys) EXPECT_TRUE(Storage().HasKey(key) || StaysOnDevice(key)) << key;
}
