// The screens after a win or a loss. Rewards are granted exactly once, and a loss costs exactly one heart.
#include <gtest/gtest.h>

#include <string>
#include <utility>
#include <vector>

#include "app/AudioManage.h"
#include "chef/CharacterObject.h"
#include "kitchen/Hands.h"
#include "kitchen/ItemClick.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/HeartTimeLest.h"
#include "level/UIGamePlayHandle.h"
#include "level_ui/Combo.h"
#include "platform/sound/Sound.h"
#include "platform/sound/SoundSource.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Input.h"
#include "popups/UIPopup.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/LevelEvents.h"
#include "state/LevelProgress.h"
#include "state/LevelRules.h"
#include "support/RunningLevel.h"
#include "support/SaveScreenshot.h"

// The level is played for its first star, so the second must stay hidden.
TEST(LevelScreens, AWinIsCelebratedAndShowsItsStarAndCoins) {
    RunningLevel play;
    play.End(Win);
    EXPECT_TRUE(play.WaitFor("level-won", 1s));
    ASSERT_TRUE(play.WaitFor("button-continue"));
    play.Advance(3s);
    EXPECT_TRUE(play.IsShown("win/star-1"));
    EXPECT_FALSE(play.IsShown("win/star-2"));
    EXPECT_EQ(play.TextOf("win-coins"), std::to_string(GameSetting.GOAL));
}

TEST(LevelScreens, AfterTheJingleOfAResultTheMapMusicPlays) {
    // Both results run with music off and on, because the jingle has to silence the music in each
    // case and then bring back the player's own setting.
    for (auto [result, screen] : {std::pair{Win, "win"}, {Lose, "lose"}}) {
        for (bool isMusicOn : {false, true}) {
            RunningLevel play;
            AudioManage::SettingMusic(isMusicOn);
            play.End(result);
            ASSERT_TRUE(play.WaitFor(screen));
            // Volumes are in decibels: -80 is silence and 0 is full volume.
            EXPECT_EQ(TheSound().Volume("MusicVol"), -80) << "only the jingle should play";
            play.Find(screen)->Get<SoundSource>()->Stop();  // instead of waiting for its end
            OpenPopup("upgrade");
            play.Advance(0.1s);
            EXPECT_EQ(TheSound().MusicClip(), "music/map");
            // Holds with music switched off, too: the setting mutes the music but doesn't stop it.
            EXPECT_TRUE(TheSound().IsMusicPlaying());
            EXPECT_EQ(TheSound().Volume("MusicVol"), isMusicOn ? 0 : -80);
            EXPECT_EQ(TheSound().Volume("LoopVol"), -80) << "the kitchen should stay silent";
        }
    }
}

TEST(LevelScreens, OnlyPlayersWhoWantNeitherMusicNorSoundsHearNoJingle) {
    for (auto [isMusicOn, isSoundOn] : {std::pair{true, true}, {true, false}, {false, true}, {false, false}}) {
        RunningLevel play;
        AudioManage::SettingMusic(isMusicOn);
        AudioManage::SettingSound(isSoundOn);
        play.End(Lose);
        ASSERT_TRUE(play.WaitFor("lose"));
        // The jingle may play in a different group depending on the settings, so the test asks
        // which one it is. A source without a group isn't muted by the volume of any group, so it
        // counts as heard.
        const std::string group = play.Find("lose")->Get<SoundSource>()->group;
        const bool isHeard = group.empty() || TheSound().Volume(group) == 0;
        EXPECT_EQ(isHeard, isMusicOn || isSoundOn);
    }
}

TEST(LevelScreens, AScreenThatFollowsAWinHasMusicEvenIfTheFanfareWasCutShort) {
    RunningLevel play(5);
    GameSetting.Rate_Num = 1;  // asks for a rating after each win
    play.End(Win);
    ASSERT_TRUE(play.WaitFor("button-continue"));
    // Short enough to leave while the fanfare is playing. Unlike the test of the jingle above,
    // this one doesn't stop the sound itself.
    play.Advance(1s);
    play.Tap("button-continue");
    ASSERT_TRUE(play.WaitFor("rate"));
    EXPECT_EQ(TheSound().Volume("MusicVol"), 0);
}

// The player may tap Continue while the coins are still flying.
TEST(LevelScreens, RewardsOfAWinAreGrantedOnce) {
    // The win screen ignores taps in its first moments, as
    // StrayTapsNeitherCloseAResultNorDeclineAnOffer checks up to 0.9 seconds. So 1.0 is an early
    // tap that should count, and 3.0 comes after the coins have landed.
    for (auto delay : {1.0s, 1.2s, 3.0s}) {
        RunningLevel play(4);  // its goal is coins, which the player keeps
        int coins = GameConstan.GetCoin();
        // Has to be set before the level ends, because this is the bonus in gems that the win
        // grants.
        GameSetting.Bonus3Star = 5;
        int gems = GameConstan.GetGem();
        play.End(Win);
        ASSERT_TRUE(play.WaitFor("button-continue"));
        play.Advance(delay);
        play.Tap("button-continue");
        play.Advance(1s);
        // An exact comparison catches both mistakes: coins lost because the flight was cut short,
        // and coins granted by the flight and again by the button.
        EXPECT_EQ(GameConstan.GetCoin(), coins + GameSetting.GOAL) << "after " << delay.count() << " s";
        EXPECT_EQ(GameConstan.GetGem(), gems + 5) << "after " << delay.count() << " s";
        EXPECT_EQ(LevelProgress::StarsWon(1, 4), 1) << "the player should have won one star";
    }
}

// Players may still be tapping in the kitchen when the popup opens.
TEST(LevelScreens, StrayTapsNeitherCloseAResultNorDeclineAnOffer) {
    constexpr int Offer = 0;  // a third outcome besides Win and Lose: the level offers more guests
    for (auto [outcome, buttonPath] : {std::pair{Win, "win/button-continue"},
                                       {Lose, "lose/button-map"},
                                       {Offer, "more-customers/button-close"}}) {
        RunningLevel play;
        const Vec2 pauseButton = play.Find("button-pause")->CanvasPosition();
        // This press begins in the kitchen and ends on top of the popup. It must not count as a
        // tap on the pause button.
        TheInput().Down(pauseButton);
        play.Advance(0.1s);
        if (outcome == Offer) MissGoal();
        else play.End(outcome);
        ASSERT_TRUE(play.WaitFor(buttonPath));
        TheInput().Up(pauseButton);
        const Node& button = *play.Find(buttonPath);
        // Worked out from the parent because the button itself may still be moving while the popup
        // opens.
        const Vec2 finalPosition = button.Parent()->CanvasPosition() + button.position;  // once the popup is open
        // The taps come at 0, 0.45 and 0.9 seconds, and for an offer also at 1.35. All of them
        // have to be ignored.
        for (int tap = 0; tap < (outcome == Offer ? 4 : 3); ++tap) {  // an offer ignores taps for longer
            TheInput().Down(finalPosition);
            TheInput().Up(finalPosition);  // shorter than a frame
            play.Advance(0.45s);
        }
        EXPECT_TRUE(play.IsShown(buttonPath));
        EXPECT_FALSE(play.IsShown("pause")) << "leaving a level that is won would cost a heart";
        play.Advance(0.5s);
        // Shows that the button was only ignoring early taps. This one comes about 1.85 seconds
        // after the button appeared, or 2.3 for an offer.
        play.Tap(buttonPath);
        play.Advance(0.5s);
        EXPECT_FALSE(play.IsShown(buttonPath));
    }
}

// A player who closes the game or switches away while everyone cheers has still won, and only once.
TEST(LevelScreens, AWinCountsFromTheFirstMoment) {
    // The delays fall at the very start of the cheering and well into it. Without coming back, the
    // player never taps Continue, so the rewards have to arrive by another way.
    for (auto [delay, comesBack] : {std::pair{0.1s, false}, {0.1s, true}, {1.5s, false}, {1.5s, true}}) {
        RunningLevel play(4);
        const int coins = GameConstan.GetCoin();
        play.End(Win);
        play.Advance(delay);
        EXPECT_EQ(LevelProgress::StarsWon(1, 4), 1) << "the win should be stored in case the game crashes";
        // The amount is searched for as text, so the test doesn't depend on how the rest of the
        // entry is written.
        EXPECT_NE(Storage().GetString("OwedPrizes").find(std::to_string(GameSetting.GOAL)), std::string::npos)
            << "the coins should be stored as a pending reward";
        // These come after the reward was first stored, so the stored amount has to be brought up
        // to date when the game goes to the background.
        constexpr int LateCoins = 3;  // earned while everyone cheers
        GameSetting.Current_Coins += LateCoins;
        SetInBackground(true);
        EXPECT_EQ(GameConstan.GetHeart(), 5) << "a win should cost no heart";
        if (comesBack) {
            SetInBackground(false);
            play.Advance(3s);
            EXPECT_FALSE(GameManage::Instance()->starWin->IsActive()) << "nobody should cheer a second time";
            play.Tap("button-continue");
            play.Advance(4s);
        }
        TheStage().Close();
        SetInBackground(false);  // turns the sound on again
        EXPECT_EQ(LevelProgress::StarsWon(1, 4), 1);
        EXPECT_EQ(Storage().GetInt("CurrentStarWorld1"), 1);
        // The sum is the same in all four cases. A player who came back and tapped Continue must
        // not be paid both the stored reward and the one on the screen.
        EXPECT_EQ(GameConstan.GetCoin(), coins + GameSetting.GOAL + LateCoins);
    }
}

// Time is up and the goal is reached, but there are still guests in the restaurant.
TEST(LevelScreens, AWinCountsBeforeTheLastGuestsHaveLeft) {
    RunningLevel play(9);  // a timed level; its goal is coins
    const int coins = GameConstan.GetCoin();
    // Lets the time run out by itself, so that the level goes through its usual ending with guests
    // still inside.
    GameSetting.SecondsLeft() = 1;
    ASSERT_TRUE(play.AdvanceUntil([] { return GameManage::Instance()->IsEnding(); }, 3s));
    ASSERT_FALSE(GameSetting.LstCustomerCreate.empty());
    constexpr int ComboLength = 3;
    // Reports three dishes without serving any, which starts a combo but leaves the goal
    // untouched.
    for (int dish = 0; dish < ComboLength; ++dish)
        Emit(LevelEvent::DishServed, {.guest = GameSetting.LstCustomerCreate.front().Get()});
    // Keeps the chef busy: as long as a walk is under way, another dish could still be served.
    play.Find<ItemClick>("box-dough")->StartMoveCharacter();
    // The goal isn't reached yet, so this first visit to the background must neither decide the
    // level nor pay for the combo.
    SetInBackground(true);
    SetInBackground(false);
    EXPECT_EQ(GameSetting.Coins_Combo, 0) << "the combo should go on while the chef may still serve";

    // Goal() gives a pointer to the member that counts towards this level's goal, so the line
    // works whatever the goal is.
    GameSetting.*Goal()->count = GameSetting.GOAL;
    GameSetting.Condition_Level = NoGuestLeavesRule;
    // Together with the rule above, this would lose the level if it had happened during opening
    // hours.
    GameSetting.isHungry = true;  // a guest has left, but only after closing time
    // The second visit finds the goal reached, so the win has to be settled at once, without
    // waiting for the guests or the chef.
    SetInBackground(true);
    EXPECT_TRUE(GameSetting.LstCustomerCreate.empty()) << "no guest should stand behind the win screen";
    EXPECT_EQ(LevelProgress::StarsWon(1, 9), 1);
    EXPECT_EQ(GameConstan.GetHeart(), 5) << "a win should cost no heart";
    SetInBackground(false);
    play.Advance(6s);
    EXPECT_FALSE(GameManage::Instance()->starWin->IsActive()) << "nobody should cheer a second time";
    play.Tap("button-continue");
    play.Advance(4s);
    // A combo of three dishes pays 5 coins, as ComboTest shows. They come on top of the goal, and
    // only once.
    EXPECT_EQ(GameConstan.GetCoin(), coins + GameSetting.GOAL + Combo::CoinsFor(ComboLength));
}

// A level in which only one guest is left to serve, who pays the last coin for the goal.
struct LastGuest : RunningLevel {
    LastGuest() : RunningLevel(4) {
        EXPECT_TRUE(AdvanceUntil([] { return LeastPatientGuest() != nullptr; }, 20s));
        GameManage::Instance()->CusNum_Level = 0;
        // One coin short, so the level is won only when the guest pays.
        GameSetting.*Goal()->count = GameSetting.GOAL - 1;
    }
    void Serve() {
        CustomerObject& guest = *LeastPatientGuest();
        // Goes through a copy, because TakeDishes() may change the guest's own list during the
        // loop.
        for (int dish : std::vector(guest.ProductID)) {
            Hands hands{.dishes = {dish}};
            guest.TakeDishes(hands);
        }
        Advance(0.2s);  // the guest hasn't paid yet
    }
};

TEST(LevelScreens, NoLeftoversAreWastedOnceEverybodyIsServed) {
    LastGuest play;
    auto& leftovers = CharacterObject::Instance()->hands;
    leftovers.dishes = {1};
    const Vec2 bin = play.Find("trash-bin")->CanvasPosition();
    // The order of the taps matters: the first tap on the bin is still waiting for the chef when
    // the last guest is served, and the second comes afterwards. Neither may empty the hands.
    play.Tap("box-dough");  // leads the chef away from the bin
    play.Tap(bin);
    play.Serve();
    play.Tap(bin);
    play.Advance(0.4s);
    EXPECT_EQ(leftovers.DishCount(), 1) << "throwing them away would cost coins";
    EXPECT_TRUE(AreStationsStopped()) << "food that the player can't save any more should not burn";
}

TEST(LevelScreens, AWinCountsBeforeTheLastGuestPays) {
    LastGuest play;
    play.Serve();
    // The goal is still one coin short here, so the win has to include what the served guest is
    // about to pay.
    SetInBackground(true);
    EXPECT_EQ(LevelProgress::StarsWon(1, 4), 1);
    EXPECT_EQ(GameConstan.GetHeart(), 5) << "a win should cost no heart";
    SetInBackground(false);
    // Watches for the whole 3 seconds, because a tooltip could appear at any moment after the
    // return.
    EXPECT_FALSE(play.AdvanceUntil([&] { return play.IsShown("info"); }, 3s))
        << "no tooltip should speak of more guests behind the win screen";
}

TEST(LevelScreens, ATapOnARewardExplainsIt) {
    RunningLevel play;
    // The bonus, the combo and the decorations need amounts before the win, so that the screen has
    // something to show for each of them.
    GameSetting.Bonus3Star = 5;
    GameSetting.Coins_Combo = 5;
    GameSetting.Coins_DecoBonus = 4;
    play.End(Win);
    ASSERT_TRUE(play.WaitFor("button-continue"));
    play.Advance(3s);
    for (auto [reward, explanation] : {std::pair{"win/coins-tile", "Your earnings in this level."},
                                       {"win/gems-tile", "Your bonus for this star."},
                                       {"win/combo-line", "For serving quickly, already counted."},
                                       {"win/deco-line", "For your pretty shop, already counted."}}) {
        play.Tap(reward);
        // The first tooltip is still open, so its words have to stay. In the first round both taps
        // hit the same tile.
        play.Tap("win/coins-tile");
        play.Advance(0.2s);
        SaveScreenshot(reward);
        ASSERT_TRUE(play.Find("note/words")) << reward;
        EXPECT_EQ(play.TextOf("note/words"), explanation) << "a second tap should not open another tooltip";
        // Gives the tooltip time to disappear, or the next reward would be explained by the old
        // words.
        play.Advance(3s);
    }
}

TEST(LevelScreens, ALostLevelCostsOneHeartAndCanBePlayedAgain) {
    RunningLevel play;
    GameSetting.DoubleCoins() = true;
    play.End(Lose);
    ASSERT_TRUE(play.WaitFor("button-replay"));
    // Opens the screen a second time directly. The first opening took the hearts from 5 to 4, and
    // they have to stay there.
    UIGamePlayHandle::Instance()->ShowGamelose();
    EXPECT_EQ(GameConstan.GetHeart(), 4) << "opening the screen again should not cost another heart";
    EXPECT_TRUE(Storage().HasKey("TimeHeartBar")) << "the wait for the next heart should have begun";
    play.Advance(1s);
    play.Tap("button-replay");
    // Both flags are needed: the lost attempt must be cleared away and the new one must be
    // running.
    ASSERT_TRUE(play.AdvanceUntil([] { return !GameSetting.isGameLose && GameSetting.isStartGame; }, 15s));
    EXPECT_EQ(GameConstan.GetHeart(), 4) << "playing again should cost nothing";
    EXPECT_EQ(GameSetting.CUS_NUM, 8) << "a new attempt should start with all its guests";
    EXPECT_FALSE(GameSetting.DoubleCoins()) << "a new attempt should not use up another booster unasked";
}

TEST(LevelScreens, TheTitleSaysSoCloseOnlyAfterANearMiss) {
    for (auto [fraction, title] : {std::pair{0.3, "Not this time!"}, {0.9, "So close!"}}) {
        RunningLevel play;
        // With a goal of 50, the player would have 15 coins in the first case and 45 in the
        // second. The limit for a near miss lies somewhere between, and this test doesn't fix
        // where.
        GameSetting.Current_Coins = static_cast<int>(fraction * GameSetting.GOAL);
        play.End(Lose);
        ASSERT_TRUE(play.WaitFor("button-replay"));
        EXPECT_EQ(play.TextOf("lose/title"), title);
    }
}
