// Plays the tutorials on the map.
#include <gtest/gtest.h>

#include <chrono>
#include <string>
#include <vector>

#include "app/ProcessLoading.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/Text.h"
#include "platform/widgets/TextInput.h"
#include "support/FollowTutorial.h"
#include "support/OnTheMap.h"
#include "support/SaveScreenshot.h"
#include "support/ScopedAds.h"
#include "tutorials/TutorialHC.h"
#include "worldmap/ManageLevel.h"

namespace {
struct MapTutorials : OnTheMap {
    MapTutorials() {
        allowedDueScreens = {"tutorial-cupcakes", "tutorial-replay", "tutorial-resort", "guest-gift"};
    }
    void OpenAfterWin(int currentLevel) { OpenMapAtLevel(currentLevel, currentLevel - 1); }
    void MarkSeen(std::initializer_list<const char*> tutorials) {
        for (const char* tutorial : tutorials) Storage().SetString(tutorial, "Ok");
    }
    testing::AssertionResult WaitForTutorial(std::chrono::duration<double> timeout = 6s) {
        auto isTutorialShown = [] { return TutorialHC::Instance() && TutorialHC::Instance()->IsPanelShown(); };
        if (play.AdvanceUntil(isTutorialShown, timeout)) return testing::AssertionSuccess();
        return testing::AssertionFailure()
               << "a tutorial should start; the open popup is \"" << TopPopupName() << '"';
    }
    std::string Name() const { return Storage().GetString("NamePlayer"); }
};
}  // namespace

TEST_F(MapTutorials, EachIsShownOnceAndRestartsIfInterrupted) {
    MarkSeen({"TutorialUpgrade", "TusDecorate"});
    struct Case {
        int currentLevel;
        const char* key;          // stored when the tutorial is completed
        std::vector<int> panels;  // numbered like those in content/tutorials/map.json
        std::string nextPopup;    // open after the tutorial
    };
    const Case cases[]{
        {2, "TutorialMap", {1, 3}, "level-start"},        {6, "UnlockNofire", {9, 12}, "level-start"},
        {8, "TutorialMap7", {20, 21, 22}, "level-start"}, {9, "UnlockTimer", {10, 12}, "level-start"},
        {12, "UnlockPrice", {11, 12}, "level-start"},     {22, "TutorialCupcakeMap", {14, 19}, "cupcakes"}};
    for (const Case& test : cases) {
        SCOPED_TRACE(test.key);
        OpenAfterWin(test.currentLevel);
        ASSERT_TRUE(WaitForTutorial());
        play.Advance(1s);
        TheStage().Close();
        EXPECT_FALSE(Storage().HasKey(test.key));

        OpenAfterWin(test.currentLevel);
        ASSERT_TRUE(WaitForTutorial());
        EXPECT_EQ(FollowTutorial(play), test.panels);
        EXPECT_TRUE(Storage().HasKey(test.key));
        EXPECT_EQ(TopPopupName(), test.nextPopup);
        if (ProcessLoading::IsLoading()) {  // the last panel asked for a tap on Play
            play.AdvanceUntil([] { return !ProcessLoading::IsLoading(); }, 6s);
            continue;
        }
        TheInput().Press(Input::Key::Back);
        play.Advance(5s);
        EXPECT_EQ(TopPopupName(), "") << "no more screens should open by themselves";

        OpenAfterWin(test.currentLevel);
        EXPECT_FALSE(WaitForTutorial(4s));
    }
}

TEST_F(MapTutorials, TheFirstUpgradeIsTaughtBeforeANewBooster) {
    MarkSeen({"TutorialMap"});
    Storage().SetInt("PlayerCoins", 5000);
    OpenAfterWin(6);
    ASSERT_TRUE(WaitForTutorial());
    EXPECT_EQ(FollowTutorial(play), (std::vector{5, 6, 17, 7}));  // the panels about upgrades
    play.Advance(2s);
    play.Tap("upgrade/button-close");
    ASSERT_TRUE(WaitForTutorial(3s));
    EXPECT_EQ(FollowTutorial(play), (std::vector{9, 12}));  // the panels about the booster
    EXPECT_EQ(TopPopupName(), "level-start");
}

TEST_F(MapTutorials, OpeningAnotherScreenEndsTheTutorial) {
    MarkSeen({"TutorialMap", "TutorialUpgrade", "UnlockNofire", "UnlockTimer", "UnlockPrice", "TusDecorate"});
    OpenAfterWin(22);
    ASSERT_TRUE(WaitForTutorial());
    // The highlighted area around the cupcake truck includes part of the button of level 7, which can be tapped.
    ManageLevel::Instance()->OpenLevelScreen(7);
    play.Advance(1.5s);
    EXPECT_FALSE(TutorialHC::Instance());
    play.Tap("level-start/button-close");
    play.Advance(0.5s);
    EXPECT_NE(TopPopupName(), "level-start");
}

TEST_F(MapTutorials, ASwipeDoesNotCarryTheTargetOffTheScreen) {
    MarkSeen({"TutorialMap", "TutorialUpgrade", "TutorialMap7", "TusDecorate"});
    OpenAfterWin(22);
    ASSERT_TRUE(WaitForTutorial());
    play.Advance(1s);  // the map scrolls to the cupcake truck
    const Node& truck = *TutorialHC::Instance()->Target();
    const float x = truck.CanvasPosition().x;
    play.Drag(truck.CanvasPosition(), {-600, 0});
    play.Advance(1s);
    EXPECT_FLOAT_EQ(truck.CanvasPosition().x, x);
    EXPECT_EQ(FollowTutorial(play), (std::vector{14, 19}));
    play.Tap("cupcakes/button-close");
    play.Advance(1s);
    const Vec2 sky{0, 200};
    play.Drag(sky, sky - Vec2{300, 0});
    EXPECT_LT(truck.CanvasPosition().x, x - 100) << "afterwards, the player should be able to scroll again";
}

TEST_F(MapTutorials, NoReplayTutorialAfterAReplayedLevel) {
    MarkSeen({"TutorialMap", "TutorialUpgrade", "UnlockNofire", "UnlockTimer", "TusDecorate"});
    OpenAfterWin(10);
    Storage().SetInt("RankLevel_1_3", 2);  // two stars: the player has won level 3 twice
    EXPECT_FALSE(WaitForTutorial(4s));
}

TEST_F(MapTutorials, TappingPlayUnpromptedCompletesItsTutorial) {
    MarkSeen({"TutorialUpgrade"});
    OpenAfterWin(6);
    ASSERT_TRUE(play.AdvanceUntil([] { return TopPopupName() == "level-start"; }, 6s));
    play.Advance(0.35s);  // the screen is still opening; its tutorial starts afterwards
    play.Tap("level-start/button-play");
    EXPECT_FALSE(WaitForTutorial(1s)) << "no tutorial should start behind the loading screen";
    EXPECT_TRUE(Storage().HasKey("TutorialMap")) << "the tutorial should not start on the next visit either";
}

TEST_F(MapTutorials, AHelperChosenBeforeItsTutorialIsChosenAfterIt) {
    MarkSeen({"TutorialMap", "TutorialUpgrade"});
    OpenAfterWin(6);
    ASSERT_TRUE(play.AdvanceUntil([] { return TopPopupName() == "level-start"; }, 6s));
    play.Advance(0.35s);  // the screen is still opening; its tutorial starts afterwards
    play.Tap("level-start/booster-1");
    ASSERT_TRUE(WaitForTutorial());
    FollowTutorial(play);
    EXPECT_TRUE(GameSetting.isNofire) << "the tutorial has said that the helper comes along";
}

TEST_F(MapTutorials, AStoryIntroducesTheResortAndAsksForAName) {
    MarkSeen({"TutorialMap", "UnlockNofire", "UnlockTimer"});
    for (bool skips : {false, true}) {
        OpenAfterWin(10);
        ASSERT_TRUE(play.AdvanceUntil([&] { return TopPopupName() == "tutorial-resort"; }, 4s));
        play.Advance(1s);
        if (skips) play.Tap("button-skip");
        for (int page = 1; page <= 8 && !skips; ++page) {
            play.Advance(6s);
            SaveScreenshot("story-" + std::to_string(page));
            play.Tap("taps");
        }
        play.Advance(1.5s);
        ASSERT_EQ(TopPopupName(), "name");
        SaveScreenshot("name");
        if (!skips) TheStage().Close();  // the story should then start again
    }
    play.Type("Mia <b>!");
    TheInput().Press(Input::Key::Enter);
    play.Advance(1s);
    SaveScreenshot("name-wrong");
    EXPECT_EQ(Name(), "") << "a name with symbols should be rejected";
    EXPECT_TRUE(play.Find<TextInput>("name-field")->HasFocus()) << "the player should be able to correct it";
    play.Tap("mark-cross");  // empties the field
    play.Type("  Zoë O'H-7  ");
    play.Tap("button-ok");
    play.Advance(0.5s);
    EXPECT_EQ(Name(), "Zoë O'H-7");
    OpenAfterWin(10);  // the player has seen the story and given a name
    ASSERT_TRUE(WaitForTutorial());
    EXPECT_EQ(FollowTutorial(play), std::vector{33});  // points at the resort's button
    EXPECT_TRUE(Storage().HasKey("TusDecorate"));
    EXPECT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Resort"; }, 10s));
}

TEST_F(MapTutorials, AnEmptyNameFieldShowsTheDefaultName) {
    OpenPopup("name");
    play.Advance(1s);
    play.Tap("name-field");
    play.Type(" -'");
    // A tap beside the field replaces this blank name with the default one. The field keeps the focus.
    play.Tap("dark");
    EXPECT_TRUE(play.Find<TextInput>("name-field")->HasFocus());
    TheInput().Press(Input::Key::Backspace);  // deletes the default name as a whole
    play.Advance(0.1s);
    SaveScreenshot("name-empty");
    const std::string visibleText = play.Find<Text>("name-field/name")->PlainText();
    // Back takes the focus away, but Enter still confirms the name.
    for (auto key : {Input::Key::Back, Input::Key::Enter}) {
        TheInput().Press(key);
        play.Advance(0.5s);
    }
    play.Advance(0.5s);
    EXPECT_TRUE(Name().starts_with("Player")) << Name();
    EXPECT_EQ(visibleText, "|" + Name()) << "the empty field should show the cursor and the default name";
}

TEST_F(MapTutorials, TryingOnAnOutfitDoesNotBlockTheTutorial) {
    for (bool hasTutorialStarted : {false, true}) {
        Storage().DeleteAll();
        OpenAfterWin(2);
        ASSERT_TRUE(hasTutorialStarted ? WaitForTutorial()
                                       : play.AdvanceUntil([&] { return TopPopupName() == "level-start"; }, 6s));
        if (!hasTutorialStarted) play.Advance(0.35s);  // the screen is still opening
        // Tries on an outfit that the player doesn't own, which greys out Play. If the tutorial has already started,
        // it blocks this tap.
        play.Tap(play.Find("level-start/outfit-next")->CanvasPosition());
        play.Advance(2s);
        FollowTutorial(play);
        EXPECT_FALSE(TutorialHC::Instance()) << "the tutorial should end, because it blocks all other taps";
    }
}

// After the story, the player leaves for the resort and would not see anything that opens now.
TEST_F(MapTutorials, NothingOpensBehindTheLoadingScreen) {
    ScopedAds ads;
    MarkSeen({"TutorialMap", "UnlockNofire", "UnlockTimer", "TutorialMap7"});
    GameSetting._NumberWinAds = GameSetting.Customerads_State;  // a guest waits with a gift
    OpenAfterWin(10);
    ASSERT_TRUE(play.AdvanceUntil([&] { return TopPopupName() == "tutorial-resort"; }, 6s));
    play.Advance(1s);
    play.Tap("button-skip");
    play.Advance(1.5s);
    play.Tap("button-ok");
    play.Advance(1s);
    EXPECT_EQ(FollowTutorial(play), std::vector{33});
    EXPECT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Resort"; }, 10s));
    EXPECT_GT(GameSetting._NumberWinAds, 0) << "the guest should keep the gift until the player can see it";
}
