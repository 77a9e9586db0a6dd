#include <gtest/gtest.h>

#include "meta/Achievement.h"
#include "platform/widgets/ProgressBar.h"
#include "platform/widgets/Text.h"
#include "state/Achievements.h"
#include "state/GameConstan.h"
#include "support/QuietMap.h"

// On the map, a notice tells the player that an achievement has reached a new tier. A tap on it opens the list of
// achievements, where the player claims the gems. AddScoreAchiment() takes the number of an achievement and by how
// much its score rises.
struct Achievements : QuietMap {
    Achievements() { allowedDueScreens = {"achievement-notice", "daily-bonus"}; }
};

TEST_F(Achievements, EachTierIsGrantedOnce) {
    AddScoreAchiment(9, 130);  // reaches the second tier
    OpenQuietMap();
    ASSERT_EQ(TopPopupName(), "achievement-notice");
    play.Tap("toast");  // the notice
    play.Advance(1s);
    ASSERT_EQ(TopPopupName(), "achievements");
    Achievement achievement = Achievement::Of(9);
    ASSERT_EQ(achievement.TiersReached(), 2);
    for (size_t tierIndex : {0u, 1u}) {
        const int gems = GameConstan.GetGem();
        EXPECT_EQ(play.Find<Text>("award/claim/gems")->PlainText(), std::to_string(achievement.gems[tierIndex]));
        play.Tap("award/claim");  // in the first row, because achievements with gems to claim come first
        play.Tap(play.Find("award/claim")->CanvasPosition());  // a second tap must not grant the gems again
        play.Advance(0.2s);
        EXPECT_EQ(ValueIfKilledNow(&GameConstanState::GetGem), gems + achievement.gems[tierIndex]);
        play.Advance(3s);
        EXPECT_EQ(GameConstan.GetGem(), gems + achievement.gems[tierIndex]);
        EXPECT_EQ(play.Find<Text>("achievements/wallet-gems-text")->PlainText(),
                  std::to_string(GameConstan.GetGem()));
        EXPECT_EQ(Achievement::Of(9).claimedTiers, static_cast<int>(tierIndex) + 1);
    }
    EXPECT_FALSE(play.IsShown("award/claim"));
    EXPECT_TRUE(play.IsShown("award/star-2") && !play.IsShown("award/star-3"));
    EXPECT_EQ(play.Find<Text>("award/count")->PlainText(), "130 / " + std::to_string(achievement.goals[2]));
    EXPECT_FLOAT_EQ(play.Find<ProgressBar>("award/bar")->Value(), 130 / static_cast<float>(achievement.goals[2]));
}

TEST_F(Achievements, OnlyOneOfSeveralIsAnnounced) {
    OpenQuietMap();
    EXPECT_EQ(Achievement::NextUnannounced(), 0);
    AddScoreAchiment(11, 60);
    AddScoreAchiment(3, 100);
    EXPECT_EQ(Achievement::NextUnannounced(), 11)
        << "of several achievements, the one with the highest number should be announced";
    AddScoreAchiment(1, 3);
    EXPECT_EQ(Achievement::NextUnannounced(), 1) << "achievement 1 should take precedence over all others";
    Achievement::MarkAllAnnounced();
    EXPECT_EQ(Achievement::NextUnannounced(), 0);
    AddScoreAchiment(3, 900);
    EXPECT_EQ(Achievement::NextUnannounced(), 3)
        << "an achievement should be announced again when it reaches its next tier";
}

TEST_F(Achievements, ATapBesideTheNoticeDismissesIt) {
    AddScoreAchiment(9, 130);
    OpenQuietMap(14);
    ASSERT_EQ(TopPopupName(), "achievement-notice");
    GameSetting.FromTitleOrResort() = false;
    GameSetting.LastPlayedLevel() = 13;
    play.Advance(1s);
    play.Tap(Vec2{-380, -250});  // beside the notice
    play.Advance(0.4s);
    EXPECT_EQ(TopPopupName(), "");
    EXPECT_TRUE(play.AdvanceUntil([] { return TopPopupName() == "level-start"; }, 5s))
        << "the next level should open after the notice";
}

// Also checks that the daily gift waits while the player has a screen open, and that no level opens by itself
// afterwards.
TEST_F(Achievements, TheNoticeIsSkippedBeforeALevelWithATutorial) {
    AddScoreAchiment(9, 130);
    // The last daily gift was taken yesterday, so the next one is due.
    Storage().SetString("TimeLogin", (play.now + -86400).ToString());
    for (const char* seenTutorial : {"TutorialMap", "TutorialMap7", "TutorialUpgrade", "TutorialCupcakeMap"})
        Storage().SetString(seenTutorial, "ok");
    const int currentLevel = 9, lastPlayedLevel = 8;
    OpenMapAtLevel(currentLevel, lastPlayedLevel);  // level 9 has a tutorial about a booster
    play.Advance(0.7s);
    play.Tap("tab-settings");  // before the daily gift opens; it then waits until the settings close
    play.Advance(2s);
    ASSERT_EQ(TopPopupName(), "settings");
    play.Tap("settings/button-close");
    play.Advance(2s);
    EXPECT_EQ(TopPopupName(), "daily-bonus");
    EXPECT_EQ(Achievement::NextUnannounced(), 0);  // skipped because of the tutorial of level 9
    play.Tap("daily-bonus/button-close");
    play.Advance(3s);
    EXPECT_EQ(TopPopupName(), "") << "no level should open by itself after the player has opened a screen";
}
