// The tutorial on the island, played by touching what it highlights.
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/Shade.h"
#include "resort/ManageDecoPanel.h"
#include "resort/TutorialDecorate.h"
#include "state/GameConstan.h"
#include "support/OnTheIsland.h"
#include "support/SaveScreenshot.h"

struct ResortTutorial : Resort {};

// Touches only what is highlighted. At step `leavesAt`, the player leaves and comes back.
TEST_F(ResortTutorial, TheTutorialLeadsToTheFirstHotelHoweverOftenThePlayerLeaves) {
    for (int leavesAt : {0, 2, 5, 6, 7, 8}) {
        Storage().DeleteAll();
        Storage().SetString("NamePlayer", "Mia");
        Storage().SetInt("PlayerGems1", 5);
        TheStage().Open("Resort");
        std::vector<int> steps;
        auto step = [] { return TutorialDecorate::Instance()->CurrentStep; };
        while (!Storage().HasKey("BuyResortItem1_3")) {
            ASSERT_TRUE(play.AdvanceUntil([&] { return step() != 0 || Popup() == "story-resort"; }, 10s))
                << "nothing is highlighted after step " << (steps.empty() ? 0 : steps.back()) << ", left at "
                << leavesAt;
            play.Advance(0.5s);
            if (Popup() == "story-resort") {
                play.Tap("button-skip");
                continue;
            }
            if (step() == 0) continue;  // the next step is on its way
            steps.push_back(step());
            SaveScreenshot("tutorial");
            if (constexpr int MayBeLeft = 9; step() != MayBeLeft) TheInput().onBack(), play.Advance(0.3s);
            EXPECT_EQ(step(), steps.back()) << "the Back key must not advance the tutorial";
            if (step() == leavesAt) {
                leavesAt = 0;
                TheStage().Open("Resort");
                continue;
            }
            auto holes = play.Find<Shade>("tutorial/veil")->holes;
            Vec2 target = holes.empty() ? Vec2{0, 100} : holes.front().centre;
            if (step() == 9) target.x += holes.front().half.x * 0.7f;  // not the style chosen the first time
            EXPECT_EQ(play.Find<Shade>("tutorial/veil")->Hit({-600, 340}), true);
            TheInput().Down(target);
            play.Advance(step() == 4 ? 0.7s : 0.05s);
            TheInput().Up(target);
            play.Advance(0.3s);
            if (steps.back() == 8 && !play.AdvanceUntil([&] { return step() != 0; }, 1.5s))
                TheStage().Open("Resort");  // the rest follows on the next visit
            if (steps.back() == 9) play.Tap("button-confirm");
            ASSERT_LT(steps.size(), 12u);
        }
        EXPECT_EQ(steps.back(), 9);
        EXPECT_EQ(GameConstan.GetGem(), 0);
        EXPECT_EQ(Missions::Style(1), 3);
    }
}

// The first style is free; changing it later costs gems.
TEST_F(ResortTutorial, TheTutorialLetsThePlayerKeepTheFramedStyleOrTryTheOthers) {
    auto isAtStep = [](int step) { return [=] { return TutorialDecorate::Instance()->CurrentStep == step; }; };
    for (int chosen : {1, 3}) {
        Storage().DeleteAll();
        Storage().SetString("Decorate", "Ok");
        Storage().SetString("TusD", "Ok");
        Storage().SetInt("UnlockResortItem1", 1);
        TheStage().Open("Resort");  // which the player left while choosing
        ASSERT_TRUE(play.AdvanceUntil(isAtStep(6), 5s));
        for (int style = 2; style <= chosen; ++style) {
            play.Tap("style-" + std::to_string(style));
            ASSERT_TRUE(play.AdvanceUntil(isAtStep(7), 5s));
            play.Advance(0.5s);
        }
        SaveScreenshot("liked");
        play.Tap("button-confirm");
        EXPECT_EQ(Missions::Style(1), chosen);
        EXPECT_TRUE(play.AdvanceUntil(isAtStep(8), 5s));
    }
}

TEST_F(ResortTutorial, ATapOnAFinishedPieceSaysToHoldItAndTheTutorialCanBeLeft) {
    Storage().SetString("Decorate", "Ok");
    Storage().SetString("TusD", "Ok");
    Storage().SetInt("UnlockResortItem1", 1);
    Storage().SetString("BuyResortItem1_1", "OK");
    TheStage().Open("Resort");
    ASSERT_TRUE(play.AdvanceUntil([] { return TutorialDecorate::Instance()->CurrentStep == 4; }, 9s));
    play.Advance(0.5s);
    play.Tap(play.Find<Shade>("tutorial/veil")->holes.front().centre);
    EXPECT_TRUE(play.IsShown("note/words"));
    SaveScreenshot("hold");
    play.Tap("tab-map");
    EXPECT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Map1"; }, 9s));
}

TEST_F(ResortTutorial, NothingElseIsTaughtWhileAPieceIsBeingBuilt) {
    Storage().SetString("Decorate", "Ok");
    Storage().SetString("TusD", "Ok");
    Storage().SetInt("UnlockResortItem1", 1);
    Storage().SetString("BuyResortItem1_1", "OK");
    Storage().SetInt("CurentCard", 20);
    TheStage().Open("Resort");
    play.Advance(0.2s);
    play.Tap("button-missions");
    play.Advance(1.5s);
    play.Tap("mission-2/do");
    EXPECT_FALSE(play.AdvanceUntil([] { return TutorialDecorate::Instance()->CurrentStep != 0; }, 6s));
    EXPECT_GT(Missions::Style(2), 0);
}
