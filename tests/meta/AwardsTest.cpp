#include "meta/Achievement.h"

#include "state/Achievements.h"
#include "state/GameConstan.h"
#include "support/QuietMap.h"

struct Awards : QuietMap {
    Awards() { mayOpen = {"achievement-notice", "daily-bonus"}; }
};

TEST_F(Awards, EachTierIsPaidOnceAndTheNextOneFollows) {
    AddScoreAchiment(9, 130);  // beyond the second goal
    OpenMap();
    ASSERT_EQ(Popup(), "achievement-notice");
    play.Tap("toast");
    play.Advance(1s);
    ASSERT_EQ(Popup(), "achievements");
    Achievement award = Achievement::Of(9);
    ASSERT_EQ(award.TiersReached(), 2);
    for (size_t tier : {0u, 1u}) {
        const int gems = GameConstan.GetGem();
        play.Tap("award/claim");  // achievements with a reward to claim come first
        play.Tap(play.Find("award/claim")->CanvasPosition());
        play.Advance(0.2s);
        EXPECT_EQ(AfterKill(&GameConstanState::GetGem), gems + award.gems[tier]);
        play.Advance(3s);
        EXPECT_EQ(GameConstan.GetGem(), gems + award.gems[tier]);
        EXPECT_EQ(Achievement::Of(9).taken, static_cast<int>(tier) + 1);
    }
    EXPECT_FALSE(play.IsShown("award/claim"));
}

TEST_F(Awards, TheMapAnnouncesOneAndCountsAllAsAnnounced) {
    OpenMap();
    EXPECT_EQ(Achievement::NextUnannounced(), 0);
    AddScoreAchiment(11, 60);
    AddScoreAchiment(3, 100);
    EXPECT_EQ(Achievement::NextUnannounced(), 11) << "the last one in the list";
    AddScoreAchiment(1, 3);
    EXPECT_EQ(Achievement::NextUnannounced(), 1) << "the first achievement takes precedence";
    Achievement::MarkAnnounced();
    EXPECT_EQ(Achievement::NextUnannounced(), 0);
    AddScoreAchiment(3, 900);
    EXPECT_EQ(Achievement::NextUnannounced(), 3) << "it has reached its next tier";
}

TEST_F(Awards, ATapBesideTheBannerDismissesIt) {
    AddScoreAchiment(9, 130);
    OpenMap();
    ASSERT_EQ(Popup(), "achievement-notice");
    play.Advance(1s);
    play.Tap(Vec2{-380, -250});
    play.Advance(0.4s);
    EXPECT_EQ(Popup(), "");
    EXPECT_TRUE(play.AdvanceUntil([] { return Popup() == "level-start"; }, 5s))
        << "the next level opens, as the player hasn't turned to something else";
}

TEST_F(Awards, AreNotAnnouncedWhenATutorialIsDue) {
    AddScoreAchiment(9, 130);
    Storage().SetString("TimeLogin", (play.now + -86400).Text());
    GameSetting.Num_LevelsTmp = 8;
    for (const char* tutorial : {"TutorialMap", "TutorialMap7", "TutorialUpgrade", "TutorialCupcakeMap"})
        Storage().SetString(tutorial, "ok");
    Open(9, 8);  // a new booster is introduced before this level
    play.Advance(0.7s);
    play.Tap("tab-settings");  // before the daily gift opens, which then waits
    play.Advance(2s);
    ASSERT_EQ(Popup(), "settings");
    play.Tap("settings/button-close");
    play.Advance(2s);
    EXPECT_EQ(Popup(), "daily-bonus");
    EXPECT_EQ(Achievement::NextUnannounced(), 0);
    play.Tap("daily-bonus/button-close");
    play.Advance(3s);
    EXPECT_EQ(Popup(), "") << "neither the gift nor a level opens after the player went elsewhere";
}
