// The tutorial on the island, played by tapping what it highlights.
#include <gtest/gtest.h>

#include <string>
#include <utility>
#include <vector>

#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/Shade.h"
#include "resort/ManageDecoPanel.h"
#include "resort/TutorialDecorate.h"
#include "state/GameConstan.h"
#include "support/OnTheIsland.h"
#include "support/SaveScreenshot.h"

struct ResortTutorial : OnTheIsland {
    // Values of TutorialDecorate::CurrentStep, in the order in which the steps appear.
    static constexpr int OpenJobs = 2, StartJob = 5, ChooseStyle = 6, ConfirmStyle = 7, ReadMessage = 8,
                         HoldHotel = 4, ChangeStyle = 9;
    static constexpr int Hotel = 1;  // its number among the pieces of the resort

    // As if the player had done the first job, which rebuilds the hotel, and left before choosing its style.
    static void FinishFirstJob() {
        Storage().SetString("Decorate", "Ok");     // the player knows the story
        Storage().SetString("TusD", "Ok");         // the first job is done
        Storage().SetInt("UnlockResortItem1", 1);  // the hotel is rebuilt and shows style 1
    }
    static void ChooseFirstStyle() { Storage().SetString("BuyResortItem1_1", "OK"); }
};

// Opens the resort again at one of the steps, as if the player had left and come back. 0: the player stays.
TEST_F(ResortTutorial, ContinuesWhereThePlayerLeft) {
    Storage().DeleteAll();
    TheStage().Open("Resort");
    // The player has come here before the tutorial on the map could tell how the story begins and ask for a name.
    for (auto [screen, button] : {std::pair{"tutorial-resort", "button-skip"}, {"name", "button-ok"}}) {
        ASSERT_TRUE(WaitForPopup(screen));
        play.Advance(1s);
        play.Tap(button);
    }
    EXPECT_TRUE(WaitForPopup("story-resort"));
    for (int stepToLeaveAt : {0, OpenJobs, StartJob, ChooseStyle, ConfirmStyle, ReadMessage}) {
        Storage().DeleteAll();
        Storage().SetString("NamePlayer", "Mia");  // the texts address the player by name
        Storage().SetInt("PlayerGems1", 5);        // the price of another style
        TheStage().Open("Resort");
        std::vector<int> steps;
        auto step = [] { return TutorialDecorate::Instance()->CurrentStep; };
        while (!Storage().HasKey("BuyResortItem1_3")) {  // until the player has bought the third style
            ASSERT_TRUE(play.AdvanceUntil([&] { return step() != 0 || TopPopupName() == "story-resort"; }, 10s))
                << "the tutorial should go on after step " << (steps.empty() ? 0 : steps.back())
                << "; the player leaves at step " << stepToLeaveAt;
            play.Advance(0.5s);
            if (TopPopupName() == "story-resort") {
                play.Tap("button-skip");
                continue;
            }
            if (step() == 0) continue;  // the next step is about to appear
            steps.push_back(step());
            SaveScreenshot("tutorial");
            // At ChangeStyle, the Back key would close the popup with the styles.
            if (step() != ChangeStyle) {
                TheInput().onBack();
                play.Advance(0.3s);
            }
            EXPECT_EQ(step(), steps.back()) << "the Back key should not advance the tutorial";
            if (step() == stepToLeaveAt) {
                stepToLeaveAt = 0;
                TheStage().Open("Resort");
                continue;
            }
            auto holes = play.Find<Shade>("tutorial/veil")->holes;
            // ReadMessage highlights nothing; the player may tap anywhere.
            Vec2 target = holes.empty() ? Vec2{0, 100} : holes.front().centre;
            if (step() == ChangeStyle)
                target.x += holes.front().halfSize.x * 0.7f;  // a style other than the current one
            EXPECT_EQ(play.Find<Shade>("tutorial/veil")->HitTest({-600, 340}), true)
                << "taps beside the target should be blocked";
            if (step() == ChangeStyle) {
                EXPECT_TRUE(play.IsShown("price-1") && play.IsShown("price-3"))
                    << "the tutorial should show what other styles cost";
            }
            TheInput().Down(target);
            play.Advance(0.05s);
            if (step() == HoldHotel) {
                TheInput().Move(target + Vec2{20, 0});  // the player has unsteady hands
                play.Advance(0.65s);
            }
            TheInput().Up(target);
            play.Advance(0.3s);
            if (steps.back() == ReadMessage && !play.AdvanceUntil([&] { return step() != 0; }, 1.5s))
                TheStage().Open("Resort");  // how to change a style is only taught on the next visit
            if (steps.back() == ChangeStyle) play.Tap("button-confirm");
            ASSERT_LT(steps.size(), 12u) << "the tutorial should not repeat its steps forever";
        }
        EXPECT_EQ(steps.back(), ChangeStyle);
        EXPECT_EQ(GameConstan.GetGem(), 0);
        EXPECT_EQ(Missions::Style(Hotel), 3);
    }
}

TEST_F(ResortTutorial, ThePlayerCanKeepTheFirstStyleOrTryOthers) {
    auto isAtStep = [](int step) { return [=] { return TutorialDecorate::Instance()->CurrentStep == step; }; };
    for (int chosenStyle : {1, 3}) {
        Storage().DeleteAll();
        FinishFirstJob();
        TheStage().Open("Resort");
        ASSERT_TRUE(play.AdvanceUntil(isAtStep(ChooseStyle), 5s));
        for (int style = 2; style <= chosenStyle; ++style) {
            play.Tap("style-" + std::to_string(style));
            ASSERT_TRUE(play.AdvanceUntil(isAtStep(ConfirmStyle), 5s));
            play.Advance(0.5s);
        }
        SaveScreenshot("chosen");
        play.Tap("button-confirm");
        EXPECT_EQ(Missions::Style(Hotel), chosenStyle);
        EXPECT_TRUE(play.AdvanceUntil(isAtStep(ReadMessage), 5s));
    }
}

TEST_F(ResortTutorial, AShortTapOnTheHotelSaysToHoldIt) {
    FinishFirstJob();
    ChooseFirstStyle();
    TheStage().Open("Resort");
    ASSERT_TRUE(play.AdvanceUntil([] { return TutorialDecorate::Instance()->CurrentStep == HoldHotel; }, 9s));
    play.Advance(0.5s);
    play.Tap(play.Find<Shade>("tutorial/veil")->holes.front().centre);
    EXPECT_TRUE(play.IsShown("note/words"));
    SaveScreenshot("hold");
    play.Tap("tab-map");
    EXPECT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Map1"; }, 9s))
        << "the player should be able to leave during the tutorial";
}

TEST_F(ResortTutorial, ASwipeJustBeforeItDoesNotCarryTheHotelOffTheScreen) {
    FinishFirstJob();
    ChooseFirstStyle();
    TheStage().Open("Resort");
    play.Advance(0.2s);
    for (int swipe = 0; swipe < 2; ++swipe) play.Drag({0, 0}, {600, -250}, 0.15s);
    ASSERT_TRUE(play.AdvanceUntil([] { return TutorialDecorate::Instance()->CurrentStep == HoldHotel; }, 9s));
    EXPECT_NEAR(PiecePosition(Hotel).x, 0, 300);
    EXPECT_NEAR(PiecePosition(Hotel).y, 0, 200);
}

TEST_F(ResortTutorial, DoesNotInterruptTheNextJob) {
    FinishFirstJob();
    ChooseFirstStyle();
    Storage().SetInt("CurentCard", 20);  // enough cards for the next job
    TheStage().Open("Resort");
    play.Advance(0.2s);
    play.Tap("button-missions");
    play.Advance(1.5s);
    play.Tap("mission-2/do");
    EXPECT_FALSE(play.AdvanceUntil([] { return TutorialDecorate::Instance()->CurrentStep != 0; }, 6s));
    EXPECT_GT(Missions::Style(2), 0);
}
