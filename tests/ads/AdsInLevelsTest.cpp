// Ads that a level offers, and ads between levels. The arguments of KitchenShift are the restaurant, the level and
// the star to win (1 to 3).
#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <tuple>
#include <utility>

#include "app/Boosters.h"
#include "level/GameManage.h"
#include "platform/sound/Sound.h"
#include "platform/widgets/Text.h"
#include "popups/UIPopup.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "support/KitchenShift.h"
#include "support/SaveScreenshot.h"
#include "support/ScopedAds.h"
#include "support/ScriptedAds.h"

TEST(Ads, CoinsOfAWinAreDoubledOnce) {
    for (auto pauseAfterAd : {0.1s, 1.0s, 3.0s}) {
        KitchenShift play(1, 9, 1);
        ScopedAds ads;
        const int coinsBefore = GameConstan.GetCoin();
        GameManage::Instance()->TestButton(1);  // wins
        ASSERT_TRUE(play.AdvanceUntil([&] { return play.IsShown("button-double-coins"); }, 20s));
        play.Advance(3s);
        EXPECT_EQ(play.Find<Text>("doubles-left")->PlainText(), std::to_string(GameSetting._countDoubleCoin));
        int coinsWon = GameConstan.GetCoin() - coinsBefore;
        float musicVolume = TheSound().Volume("MusicVol");
        SaveScreenshot("double-coins");
        const Vec2 continuePosition = play.Find("button-continue")->position;
        play.Tap("button-double-coins");
        play.Advance(1s);
        play.Tap("test-video/button-close");  // too early, so it doesn't count
        play.Advance(1s);
        play.Tap("button-double-coins");
        play.Advance(5.5s);
        play.Tap("test-video/button-collect");
        play.Advance(pauseAfterAd);
        SaveScreenshot("doubled-coins");
        EXPECT_EQ(play.Find("button-continue")->position, continuePosition)
            << "the button should stay where the player expects it";
        play.Tap("button-continue");
        play.Advance(1s);
        EXPECT_EQ(GameConstan.GetCoin(), coinsBefore + 2 * coinsWon)
            << "with a tap on Continue " << pauseAfterAd.count() << " seconds after the ad";
        EXPECT_EQ(TheSound().Volume("MusicVol"), musicVolume);
        GameSetting._countDoubleCoin = 3;  // restores the three wins that can be doubled per day
    }
}

// Some networks report a watched ad only after it has closed.
TEST(Ads, ALateReportStillDoublesTheCoinsOfAWin) {
    KitchenShift play(1, 9, 1);
    ScriptedAdNetwork* network = ScriptedAds::Install();
    ScopedAds ads;
    network->isReady = true;
    const int coinsBefore = GameConstan.GetCoin();
    GameManage::Instance()->TestButton(1);  // wins
    ASSERT_TRUE(play.AdvanceUntil([&] { return play.IsShown("button-double-coins"); }, 20s));
    play.Advance(3s);
    const int coinsWon = GameConstan.GetCoin() - coinsBefore;
    play.Tap("button-double-coins");
    ASSERT_TRUE(play.AdvanceUntil([&] { return bool{network->onClosed}; }, 5s));
    TheStage().Open("Map1");
    play.Advance(1s);
    network->onClosed(AdResult::Watched);
    play.Advance(1s);
    EXPECT_EQ(GameConstan.GetCoin(), coinsBefore + 2 * coinsWon);
}

TEST(Ads, AnImpatientPlayerCanDoubleTheCoinsOfAWin) {
    KitchenShift play(1, 9, 1);
    ScopedAds ads;
    GameManage::Instance()->TestButton(1);  // wins
    ASSERT_TRUE(play.AdvanceUntil([&] { return play.IsShown("button-double-coins"); }, 20s));
    play.Advance(0.5s);
    const Vec2 button = play.Find("button-double-coins")->CanvasPosition();
    for (int tap = 0; tap < 8 && !AppHooks.IsAdActive(); ++tap) {  // the first taps come too early
        play.Tap(button);
        play.Advance(0.4s);
    }
    EXPECT_TRUE(AppHooks.IsAdActive());
}

TEST(Ads, TheLevelPausesDuringAnAdForABooster) {
    KitchenShift play(2, 25, 1);
    ScopedAds ads;
    const Booster& speed = GetBooster(4);
    speed.Count() = 0;  // so its button offers an ad
    play.Advance(2s);
    const float musicVolume = TheSound().Volume("MusicVol");
    play.Tap("booster-1");  // the button of the speed booster
    play.Advance(1s);
    const int guestsOrSecondsLeft = GameSetting.CUS_NUM;
    EXPECT_TRUE(GameSetting.isOnPause);
    play.Tap("button-video");
    play.Advance(1s);
    play.Tap("test-video/button-close");
    play.Advance(1s);
    EXPECT_FALSE(play.IsShown("booster-1-used")) << "the ad was closed too early";
    play.Tap("button-video");
    play.Advance(7s);
    EXPECT_TRUE(GameSetting.isOnPause);
    EXPECT_EQ(GameSetting.CUS_NUM, guestsOrSecondsLeft);
    play.Tap("test-video/button-collect");
    play.Advance(1s);
    EXPECT_FALSE(GameSetting.isOnPause);
    EXPECT_TRUE(play.IsShown("booster-1-used"));
    EXPECT_EQ(speed.Count(), 0);
    EXPECT_EQ(TheSound().Volume("MusicVol"), musicVolume);
}

TEST(Ads, InterstitialsEndBeforeTheMapOpens) {
    KitchenShift play(1, 9, 1);
    ScopedAds ads;
    play.Advance(0.1s);
    GameSetting.MaxAdsEndgameTemp = 20;     // many levels without an ad, so one is due
    GameManage::Instance()->TestButton(2);  // loses
    ASSERT_TRUE(play.AdvanceUntil([&] { return play.IsShown("button-map"); }, 20s));
    play.Advance(2s);
    const std::string levelScene = TheStage().SceneName();
    play.Tap("button-map");
    play.Advance(8s);
    SaveScreenshot("interstitial");
    EXPECT_EQ(TheStage().SceneName(), levelScene);
    play.Tap("test-video/button-collect");
    ASSERT_TRUE(play.AdvanceUntil([&] { return TheStage().SceneName() == "Map1"; }, 5s));
    EXPECT_FALSE(IsAnyPopupOpen())
        << "popups should open only after the map has appeared, so that the player sees their animation";
    EXPECT_TRUE(play.AdvanceUntil(&IsAnyPopupOpen, 10s));
    SaveScreenshot("map-after-interstitial");
}

// Buttons of the ad could lie where the player is still tapping.
TEST(Ads, InterstitialsDoNotOpenUnderASecondTap) {
    for (auto [result, button] : {std::pair{1, "button-continue"}, {2, "button-map"}}) {  // a win, a loss
        KitchenShift play(1, 9, 1);
        ScriptedAdNetwork* network = ScriptedAds::Install();
        network->isReady = true;
        ScopedAds ads;
        GameSetting.MaxAdsEndgameTemp = 20;  // so an ad is due
        GameManage::Instance()->TestButton(result);
        ASSERT_TRUE(play.AdvanceUntil([&] { return play.IsShown(button); }, 20s));
        play.Advance(4s);
        play.Tap(button);
        play.Advance(0.5s);
        EXPECT_FALSE(network->onClosed) << "the ad opened too soon after a tap on " << button;
        play.Advance(0.5s);
        EXPECT_TRUE(network->onClosed) << "no ad after a tap on " << button;
    }
}

// The network starts an ad but never reports its end.
TEST(Ads, InterstitialsNeverTrapThePlayer) {
    KitchenShift play(1, 9, 1);
    TheAdNetwork() = std::make_unique<ScriptedAdNetwork>();
    dynamic_cast<ScriptedAdNetwork&>(*TheAdNetwork()).isReady = true;
    ScopedAds ads;
    GameSetting.MaxAdsEndgameTemp = 20;     // so an ad is due
    GameManage::Instance()->TestButton(2);  // loses
    ASSERT_TRUE(play.AdvanceUntil([&] { return play.IsShown("button-map"); }, 20s));
    play.Advance(2s);
    play.Tap("button-map");
    play.Advance(80s);  // after 90 seconds, the game stops waiting for the ad
    EXPECT_NE(TheStage().SceneName(), "Map1");
    play.Advance(15s);
    EXPECT_EQ(TheStage().SceneName(), "Map1");
}

TEST(Ads, InterstitialsNeverFollowARatingOrAnOffer) {
    ScopedAds ads;
    // After how many wins the game asks for a rating or offers the starter pack; 0: never.
    for (auto [rateEvery, offerEvery, popup] :
         {std::tuple{1, 0, "rate"}, {0, 1, "starter-pack"}, {0, 0, "nothing"}}) {
        const bool isPopupDue = rateEvery + offerEvery > 0;
        KitchenShift shift(1, 6, 1);
        int interstitials = 0;
        AppHooks.ShowInterstitial = [&](auto&, const auto&) { ++interstitials; };
        GameSetting.Ads_On = GameSetting.State_AdsWin = GameSetting.SP_On = GameSetting.SP_Res = 1;
        GameSetting.Ads_Num = 2;
        GameSetting.MaxAdsEndgameTemp = 5;  // an ad is due
        GameSetting.Rate_Num = rateEvery;
        GameSetting.SP_Num = offerEvery;
        GameManage::Instance()->TestButton(1);  // wins
        ASSERT_TRUE(shift.AdvanceUntil([&] { return shift.IsShown("button-continue"); }, 10s));
        shift.Advance(3s);
        shift.Tap("button-continue");
        shift.Advance(2s);
        EXPECT_EQ(shift.IsShown(popup), isPopupDue) << popup;
        if (TopPopup()) TopPopup()->HidePopup();
        shift.Advance(1s);
        EXPECT_EQ(interstitials, isPopupDue ? 0 : 1) << popup;
    }
}
