#include <gtest/gtest.h>

#include "chef/CharacterObject.h"
#include "level/GameManage.h"
#include "platform/device/Window.h"
#include "platform/store/KeyValueStore.h"
#include "support/Shift.h"
#include "tutorials/AutoTutorial.h"
#include "tutorials/TutorialHC.h"

namespace {
// Does what the lesson shows until it is over; before each step it may do something else.
std::vector<int> Follow(Playthrough& play, const std::function<void()>& before = {}) {
    const char* look = std::getenv("LOOK");
    std::vector<int> steps;
    for (int i = 0; i < 1500 && TutorialHC::Instance(); ++i) {
        auto lesson = TutorialHC::Instance();
        if (!lesson->IsLit()) {
            play.Advance(0.1s);
            continue;
        }
        if (steps.empty() || steps.back() != lesson->CurrentStep) {
            steps.push_back(lesson->CurrentStep);
            play.Advance(0.6s);
            if (look)
                Screenshot(std::string(look) + "/" + std::to_string(GameSetting.Num_Levels) + "-" +
                           std::to_string(steps.size()) + ".png");
            if (before) before();
            continue;
        }
        Node* target = lesson->Target();
        play.Tap(target ? target->ToCanvas() * target->Bounds().Centre() : Vec2{0, -100});
        play.Advance(0.3s);
    }
    return steps;
}

struct Row {
    int level;
    const char* key;
    std::vector<int> panels;
};
const Row Lessons[]{{1, "Tutorial11", {0, 1, 2, 3, 8, 18, 4, 5, 18, 17}},
                    {2, "Tutorial12", {19, 4, 30, 21, 22, 17, 23}},
                    {6, "TutorialTime", {12}},
                    {7, "TutorialLike", {31}}};
}

TEST(Lessons, WhoDoesWhatTheyShowComesToTheirEnd) {
    if (std::getenv("LOOK")) TheWindow().Open(1280, 720);
    for (const Row& row : Lessons) {
        SCOPED_TRACE(row.level);
        Shift shift(row.level);
        ASSERT_TRUE(TutorialHC::Instance());
        EXPECT_EQ(Follow(shift), row.panels);
        EXPECT_TRUE(Store().HasKey(row.key));
        EXPECT_TRUE(shift.AdvanceUntil([] { return !GameSetting.LstCustomerCreate.empty(); }, 15s));
    }
}

TEST(Lessons, WhoTapsElsewhereComesToTheSameEnd) {
    for (const Row& row : Lessons) {
        SCOPED_TRACE(row.level);
        Shift shift(row.level);
        auto elsewhere = [&] {
            auto lesson = TutorialHC::Instance();
            if (!lesson->Target()) return;
            size_t queued = GameManage::Instance()->ListTypePos.size();
            for (auto& place : GameManage::Instance()->LstItemClick)
                if (place && &place->node() != lesson->Target())
                    shift.Tap(place->node().ToCanvas() * place->node().Bounds().Centre());
            EXPECT_EQ(GameManage::Instance()->ListTypePos.size(), queued);
        };
        EXPECT_EQ(Follow(shift, elsewhere), row.panels);
    }
}

TEST(Lessons, TheFirstBurntPanIsShownOnceAndWaitsForTheDoubleTap) {
    Shift shift(5);
    GameSetting.Condition_Level = 0;
    shift.Tap("box-dough");
    ASSERT_TRUE(shift.AdvanceUntil([] { return static_cast<bool>(TutorialHC::Instance()); }, 45s));
    EXPECT_TRUE(GameSetting.isOnPause);
    shift.Advance(0.6s);
    Vec2 pan = shift.Find("fryer-1")->PlaceOnCanvas();
    shift.Tap(pan);
    shift.Tap(pan);
    EXPECT_FALSE(TutorialHC::Instance());
    EXPECT_FALSE(GameSetting.isOnPause);
    EXPECT_TRUE(Store().HasKey("TutorialItemBurn"));
}

TEST(Hints, WhoStandsIdleIsShownTheWayOfADish) {
    Shift shift(5);
    auto hint = AutoTutorial::Instance();
    ASSERT_TRUE(shift.AdvanceUntil([&] { return hint->Hand() != nullptr; }, 25s));
    Vec2 first = hint->Hand()->PlaceOnCanvas();
    shift.Tap("trash-bin");
    EXPECT_FALSE(hint->Hand());
    ASSERT_TRUE(shift.AdvanceUntil([&] { return hint->Hand() != nullptr; }, 6s));
    EXPECT_NEAR(hint->Hand()->PlaceOnCanvas().x, first.x, 12);
}
