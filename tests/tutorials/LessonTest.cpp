/*
 * Plays levels of the donut shop by simulated taps and checks the lessons and hints in them. The
 * first two tests share one table of levels and expected panels: one does what each lesson shows,
 * the other also taps places that the lesson doesn't point at, and both must see the same panels.
 * The other tests each start a single level, for the burnt pan, the hand that helps idle players
 * and the recipe card.
 */
#include <gtest/gtest.h>

#include "chef/CharacterObject.h"
#include "level/GameManage.h"
#include "platform/store/KeyValueStore.h"
#include "platform/widgets/Input.h"
#include "support/FollowLesson.h"
#include "support/Look.h"
#include "support/Shift.h"
#include "tutorials/AutoTutorial.h"
#include "tutorials/TutorialHC.h"

namespace {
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
    for (const Row& row : Lessons) {
        SCOPED_TRACE(row.level);
        Shift shift(row.level);
        ASSERT_TRUE(TutorialHC::Instance());
        EXPECT_EQ(FollowLesson(shift), row.panels);
        EXPECT_TRUE(Store().HasKey(row.key));
        EXPECT_TRUE(shift.AdvanceUntil([] { return !GameSetting.LstCustomerCreate.empty(); }, 15s));
    }
}

TEST(Lessons, WhoTapsElsewhereComesToTheSameEnd) {
    for (const Row& row : Lessons) {
        SCOPED_TRACE(row.level);
        Shift shift(row.level);
        // Taps all places but the target. Without a target there is no wrong place to tell apart,
        // so it does nothing.
        auto elsewhere = [&] {
            auto lesson = TutorialHC::Instance();
            if (!lesson->Target()) return;
            size_t queued = CharacterObject::Instance()->ListTypePos.size();
            for (auto& place : GameManage::Instance()->LstItemClick)
                if (place && &place->node() != lesson->Target())
                    shift.Tap(place->node().ToCanvas() * place->node().Bounds().Centre());
            // An accepted tap would lengthen the chef's queue.
            EXPECT_EQ(CharacterObject::Instance()->ListTypePos.size(), queued);
        };
        EXPECT_EQ(FollowLesson(shift, elsewhere), row.panels);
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
    // Two taps with no time between them are the double tap that empties the pan.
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

TEST(Hints, TheRecipeCardLooksOutForAMomentOrAsLongAsAFingerHoldsIt) {
    Shift shift(4);
    ASSERT_TRUE(shift.AdvanceUntil([] { return NeediestGuest() != nullptr; }, 15s));
    Node* card = shift.Find("recipe-card");
    float hidden = card->at.x;
    // A point 20 units inside the card's right edge, which can still be tapped while the card is
    // hidden.
    Vec2 rim = card->PlaceOnCanvas() + Vec2{card->size.x / 2 - 20, 0};
    shift.Tap(rim);
    shift.Advance(1s);
    EXPECT_GT(card->at.x, hidden + 150);
    Look("recipe");
    shift.Advance(3s);
    EXPECT_NEAR(card->at.x, hidden, 1);

    // The finger stays down for 5 seconds. After a mere tap, the card was hidden again within 4.
    TheInput().Down(rim);
    shift.Advance(5s);
    EXPECT_GT(card->at.x, hidden + 150);
    TheInput().Up(rim);
    shift.Advance(1s);
    EXPECT_NEAR(card->at.x, hidden, 1);
}
