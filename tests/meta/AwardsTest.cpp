#include "meta/Achievement.h"

#include "state/Achievements.h"
#include "state/GameConstan.h"
#include "support/QuietMap.h"

struct Awards : QuietMap {
    Awards() { allowedPopups = {"achievement-notice", "daily-bonus"}; }
};

TEST_F(Awards, EachTierIsGrantedOnce) {
    AddScoreAchiment(9, 130);  // beyond the second goal
    OpenMap();
    ASSERT_EQ(TopPopupName(), "achievement-notice");
    play.Tap("toast");
    play.Advance(1s);
    ASSERT_EQ(TopPopupName(), "achievements");
    Achievement achievement = Achievement::Of(9);
    ASSERT_EQ(achievement.TiersReached(), 2);
    for (size_t tier : {0u, 1u}) {
        const int gems = GameConstan.GetGem();
        play.Tap("award/claim");  // achievements with a reward to claim come first
        play.Tap(play.Find("award/claim")->CanvasPosition());
        play.Advance(0.2s);
        EXPECT_EQ(ValueAfterKill(&GameConstanState::GetGem), gems + achievement.gems[tier]);
        play.Advance(3s);
        EXPECT_EQ(GameConstan.GetGem(), gems + achievement.gems[tier]);
        EXPECT_EQ(Achievement::Of(9).claimedTiers, static_cast<int>(tier) + 1);
    }
    EXPECT_FALSE(play.IsShown("award/claim"));
}

TEST_F(Awards, OneAnnouncementCoversAllAchievements) {
    OpenMap();
    EXPECT_EQ(Achievement::NextUnannounced(), 0);
    AddScoreAchiment(11, 60);
    AddScoreAchiment(3, 100);
    EXPECT_EQ(Achievement::NextUnannounced(), 11)
        << "the achievement that comes last in the list should be announced";
    AddScoreAchiment(1, 3);
    EXPECT_EQ(Achievement::NextUnannounced(), 1) << "the first achievement should take precedence";
    Achievement::MarkAnnounced();
    EXPECT_EQ(Achievement::NextUnannounced(), 0);
    AddScoreAchiment(3, 900);
    EXPECT_EQ(Achievement::NextUnannounced(), 3)
        << "an achievement should be announced again when it reaches its next tier";
}

TEST_F(Awards, ATapBesideTheBannerDismissesIt) {
    AddScoreAchiment(9, 130);
    OpenMap();
    ASSERT_EQ(TopPopupName(), "achievement-notice");
    play.Advance(1s);
    play.Tap(Vec2{-380, -250});
    play.Advance(0.4s);
    EXPECT_EQ(TopPopupName(), "");
    EXPECT_TRUE(play.AdvanceUntil([] { return TopPopupName() == "level-start"; }, 5s))
        << "the next level should open, because the player has opened nothing else";
}

TEST_F(Awards, TutorialsSuppressAnnouncements) {
    AddScoreAchiment(9, 130);
    Storage().SetString("TimeLogin", (play.now + -86400).ToString());
    GameSetting.Num_LevelsTmp = 8;
    for (const char* tutorial : {"TutorialMap", "TutorialMap7", "TutorialUpgrade", "TutorialCupcakeMap"})
        Storage().SetString(tutorial, "ok");
    Open(9, 8);  // a new booster is introduced before this level
    play.Advance(0.7s);
    play.Tap("tab-settings");  // before the daily gift opens, which then waits
    play.Advance(2s);
    ASSERT_EQ(TopPopupName(), "settings");
    play.Tap("settings/button-close");
    play.Advance(2s);
    EXPECT_EQ(TopPopupName(), "daily-bonus");
    EXPECT_EQ(Achievement::NextUnannounced(), 0);
    play.Tap("daily-bonus/button-close");
    play.Advance(3s);
    EXPECT_EQ(TopPopupName(), "") << "no level should open by itself after the player has opened a screen";
}
