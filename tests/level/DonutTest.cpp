// What happens during a level in the donut shop: guests, pans, goals and pauses.
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "kitchen/DishView.h"
#include "kitchen/Station.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/HeartTimeLest.h"
#include "level/LevelState.h"
#include "level/Meal.h"
#include "level/StatusObject.h"
#include "level_ui/Combo.h"
#include "level_ui/TopBar.h"
#include "meta/Achievement.h"
#include "platform/device/Device.h"
#include "platform/draw/Particles.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/sound/SoundSource.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/Text.h"
#include "state/LevelEvents.h"
#include "support/DonutLevel.h"
#include "support/KitchenBot.h"
#include "support/SaveScreenshot.h"

namespace {
constexpr int LikesAward = 2, GuestsAward = 3, CombosOfThreeAward = 4;  // numbers of achievements

// The guest's first two dishes in the form of Hands::dishes: 0 stands for none.
std::array<int, 2> OrderOf(const CustomerObject& guest) {
    // The order must hold at least one dish, as the first is read unchecked. An order of just dish
    // 4 gives {4, 0}.
    return {guest.ProductID[0], guest.ProductID.size() > 1 ? guest.ProductID[1] : 0};
}
// Leaves the guest with this fraction of their full patience.
void SetPatience(const CustomerObject& guest, float fraction) {
    // timeTemp is the time left out of times: if times were 20, a fraction of 0.2 would leave 4.
    HeartTimeLest& patience = *guest.StatusObj->TimeLest;
    patience.timeTemp = patience.times * fraction;
}
}

TEST(Donut, AGuestArrivesOrdersIsServedPaysAndLeaves) {
    DonutLevel shift(3);
    ASSERT_TRUE(shift.AdvanceUntil([] { return !GameSetting.LstCustomerCreate.empty(); }, 1s));
    // A Ref tests false once the guest is destroyed, which is how the last line notices that the
    // guest has left.
    Ref<CustomerObject> guest = GameSetting.LstCustomerCreate.front();
    ASSERT_TRUE(shift.AdvanceUntil([&] { return guest && guest->isOrder; }, 12s));
    ASSERT_FALSE(guest->ProductID.empty());
    auto chef = CharacterObject::Instance();
    // The order is put straight into the chef's hands, so the test needs no cooking.
    chef->hands.dishes = OrderOf(*guest);
    int coins = GameSetting.Current_Coins;
    chef->SendChef({guest->idClick, guest->Place()});
    ASSERT_TRUE(shift.AdvanceUntil([&] { return guest->isServe; }, 3s));
    // The payment is not checked at once: it gets a moment to arrive after the guest is served.
    shift.Advance(1.5s);
    EXPECT_GT(GameSetting.Current_Coins, coins);
    EXPECT_EQ(Achievement::Of(GuestsAward).score, 1);
    EXPECT_TRUE(shift.AdvanceUntil([&] { return !guest; }, 30s));
}

TEST(Donut, GuestsOfAnyAgeFinishTheirMealBeforeTheyLeave) {
    for (const char* look : {"clerk", "schoolboy", "grandpa"}) {  // their clips differ in speed
        SCOPED_TRACE(look);
        DonutLevel shift(3);
        ASSERT_TRUE(shift.AdvanceUntil([] { return LeastPatientGuest() != nullptr; }, 15s));
        CustomerObject& guest = *LeastPatientGuest();
        guest.SetLook(look);
        CharacterObject::Instance()->hands.dishes = OrderOf(guest);
        shift.Tap(guest.StatusObj->node().CanvasPosition());
        // Starts at a number that cannot pass for an empty plate, so the test fails if the guest
        // is never seen with an order.
        size_t dishesLeft = 99;
        // Notes the dishes for as long as the guest has an order. What remains is the count from
        // the last look before the guest turned to go.
        auto isLeaving = [&] {
            if (guest.isOrder) dishesLeft = guest.meal->node().GetAll<DishView>().size();
            return !guest.isOrder;
        };
        ASSERT_TRUE(shift.AdvanceUntil(isLeaving, 15s));
        EXPECT_EQ(dishesLeft, 0u);
    }
}

TEST(Donut, GuestsComeAndGoBeyondTheEdgesOfTheScreen) {
    for (float width : {1280.0f, 1600.0f}) {
        SCOPED_TRACE(width);
        // Set before the level is built, so that the whole level runs at this width.
        TheDevice().canvasSize.x = width;
        DonutLevel shift(3);
        ASSERT_TRUE(shift.AdvanceUntil([] { return GameSetting.LstCustomerCreate.size() == 2; }, 10s));
        // The newest guest is at the back of the list and has only just appeared, so the position
        // is still near the start of the walk.
        Ref<CustomerObject> guest = GameSetting.LstCustomerCreate.back();
        Vec2 position = guest->node().CanvasPosition();
        // Canvas positions count from the middle: at a width of 1280, the right edge is at 640.
        // Full opacity shows that the guest walks in rather than fading in on screen.
        EXPECT_GT(position.x, width / 2);
        EXPECT_EQ(guest->node().Find("body")->opacity, 1);
        shift.Advance(1s);
        guest->ExitTimeLest();  // gives up
        auto isGone = [&] {
            // A guest who is gone has no position to ask for, so the last one seen is kept for the
            // check below.
            if (guest) position = guest->node().CanvasPosition();
            return !guest;
        };
        EXPECT_TRUE(shift.AdvanceUntil(isGone, 30s));
        EXPECT_GT(std::abs(position.x), width / 2);
    }
}

TEST(Donut, CoinsDishesAndLikesFlyToTheGoalCounter) {
    for (int goal : {CoinGoal, DishGoal, LikeGoal}) {
        DonutLevel shift(3, 1, [] { Storage().SetInt("TutorialLike", 1); });  // the tutorial about likes is done
        GameSetting.Type_Level = goal;
        ASSERT_TRUE(shift.AdvanceUntil([] { return LeastPatientGuest() != nullptr; }, 15s));
        CustomerObject& guest = *LeastPatientGuest();
        auto chef = CharacterObject::Instance();
        chef->hands.dishes = OrderOf(guest);
        shift.Tap(guest.StatusObj->node().CanvasPosition());
        Vec2 counter = TopBar::instance()->iconCoins()->CanvasPosition();  // the goal's icon, not always coins
        auto isPictureAtCounter = [&] {
            // Looks at direct children of the root, where the flying pictures are expected, and
            // accepts one less than 40 units from the icon.
            return std::ranges::any_of(TheStage().Root().Children(), [&](Node* node) {
                return node->Get<Image>() && (node->CanvasPosition() - counter).Length() < 40;
            });
        };
        EXPECT_TRUE(shift.AdvanceUntil(isPictureAtCounter, 6s)) << "goal " << goal;
    }
}

TEST(Donut, AGuestServedAfterTimeIsUpStillPays) {
    DonutLevel shift(9);  // a timed level
    ASSERT_TRUE(shift.AdvanceUntil([] { return LeastPatientGuest() != nullptr; }, 15s));
    CustomerObject& guest = *LeastPatientGuest();
    // SecondsLeft returns a reference, so this shortens the running level to its last second.
    GameSetting.SecondsLeft() = 1;
    ASSERT_TRUE(shift.AdvanceUntil([] { return GameSetting.isNeedTimer; }, 3s)) << "the time should run out";
    shift.Tap(guest.StatusObj->node().CanvasPosition());
    EXPECT_TRUE(CharacterObject::Instance()->ListTypePos.empty()) << "the chef should take no more orders";
    Hands hands;
    hands.dishes = OrderOf(guest);
    // The chef can no longer be sent, so the dishes are handed over directly.
    guest.TakeDishes(hands);
    EXPECT_TRUE(shift.AdvanceUntil([] { return GameSetting.Current_Coins > 0; }, 5s));
}

TEST(Donut, AGuestTakesTwoDishesOutOfBothHands) {
    DonutLevel shift(3);
    ASSERT_TRUE(shift.AdvanceUntil([] { return LeastPatientGuest() != nullptr; }, 15s));
    CustomerObject& guest = *LeastPatientGuest();
    guest.ProductID = {1, 2};
    SetPatience(guest, 0.2f);
    Hands hands;
    hands.dishes = {1, 2};
    // The result holds indexes, not dish numbers: dishes 1 and 2 lie at 0 and 1.
    EXPECT_EQ(guest.TakeDishes(hands), (std::vector{0, 1}));
    const HeartTimeLest& patience = *guest.StatusObj->TimeLest;
    // The guest started at 0.2, so the two dishes together must give back more than a tenth of the
    // full patience.
    EXPECT_GT(patience.timeTemp, patience.times * 0.3f) << "each dish should restore some patience";
}

TEST(Donut, GuestsWithHalfTheirPatienceLeftGiveALike) {
    // The two values lie on either side of one half, with enough room that the 0.3 seconds below
    // do not carry 0.6 across it.
    for (auto [patience, likes] : {std::pair{0.6f, 1}, {0.45f, 0}}) {
        DonutLevel shift(3);
        GameSetting.Type_Level = LikeGoal;
        ASSERT_TRUE(shift.AdvanceUntil([] { return LeastPatientGuest() != nullptr; }, 15s));
        CustomerObject& guest = *LeastPatientGuest();
        SetPatience(guest, patience);
        // The bubble needs some time to react to the changed patience before its heart is checked.
        shift.Advance(0.3s);
        EXPECT_EQ(shift.IsShown("bubble/heart"), likes == 1) << "patience " << patience;
        Hands hands;
        hands.dishes = OrderOf(guest);
        guest.TakeDishes(hands);
        EXPECT_EQ(GameSetting.Current_Likes, likes) << "patience " << patience;
        EXPECT_EQ(Achievement::Of(LikesAward).score, likes) << "patience " << patience;
    }
}

// Happy guests give off hearts even without a like. If likes are the goal, that would be misleading.
TEST(Donut, HeartsFlyOnlyForLikesIfLikesAreTheGoal) {
    struct Case {
        int goal;
        float patience;
        bool heartsWhileWaiting, heartsWhenServed;
    };
    // The second and third cases share a patience too low for a like, so the goal alone makes the
    // difference between them.
    for (auto [goal, patience, heartsWhileWaiting, heartsWhenServed] :
         {Case{LikeGoal, 0.6f, false, true}, {LikeGoal, 0.45f, false, false}, {CoinGoal, 0.45f, true, true}}) {
        SCOPED_TRACE("goal " + std::to_string(goal) + ", patience " + std::to_string(patience));
        DonutLevel shift(3);
        GameSetting.Type_Level = goal;
        ASSERT_TRUE(shift.AdvanceUntil([] { return LeastPatientGuest() != nullptr; }, 15s));
        CustomerObject& guest = *LeastPatientGuest();
        auto& body = *guest.node().Find("body")->Get<Skeleton>();
        // Where hearts shouldn't fly, an override replaces them with musical notes.
        EXPECT_EQ(body.effectOverrides.empty(), heartsWhileWaiting);
        SetPatience(guest, patience);
        shift.Advance(0.1s);
        Hands hands;
        hands.dishes = OrderOf(guest);
        guest.TakeDishes(hands);
        // In the first case the override was there while the guest waited and must be gone now,
        // because serving earned a like.
        EXPECT_EQ(body.effectOverrides.empty(), heartsWhenServed);
        // The praise may take a moment to appear, and its particles can't be looked up before
        // that.
        ASSERT_TRUE(shift.AdvanceUntil([&] { return shift.IsShown("praise"); }, 3s));
        EXPECT_EQ(shift.Find("praise")->GetAll<Particles>().front()->effect == "yummy",
                  heartsWhenServed);  // "yummy" shows hearts
        SaveScreenshot("served");
    }
}

TEST(Donut, NobodyGivesUpInTheFirstLevels) {
    DonutLevel shift(3);
    ASSERT_TRUE(shift.AdvanceUntil([] { return LeastPatientGuest() != nullptr; }, 15s));
    Ref<CustomerObject> guest = LeastPatientGuest();
    // The wait that follows is longer than this, so the patience would run out in a level where
    // guests give up.
    guest->StatusObj->TimeLest->timeTemp = 0.3f;  // seconds of patience left
    shift.Advance(0.5s);
    auto& body = *guest->node().Find("body")->Get<Skeleton>();
    // Running into the time limit is the good outcome here: for ten seconds the guest stayed and
    // kept an idle clip. The guest is tested first because body must not be used once they are
    // gone.
    EXPECT_FALSE(shift.AdvanceUntil([&] { return !guest || !body.CurrentClip().ends_with("idle"); }, 10s))
        << "the guest should neither leave nor look angry or happy";
    SaveScreenshot("calm");
}

// The dish restores just enough patience for the guest to be less angry for a moment.
TEST(Donut, AGuestServedAtTheLastMomentLooksAngryAgain) {
    DonutLevel shift(9);
    ASSERT_TRUE(shift.AdvanceUntil([] { return LeastPatientGuest() != nullptr; }, 15s));
    CustomerObject& guest = *LeastPatientGuest();
    // Both lists get the same two dishes. Only dish 2 is served below, so dish 3 is still owed and
    // the guest stays.
    guest.ProductID = guest.LstIDFoodTemp = {2, 3};
    guest.StatusObj->TimeLest->timeTemp = 0.15f;  // seconds of patience left
    shift.Advance(0.05s);
    Hands hands{{2, 0}};
    guest.TakeDishes(hands);
    // Long enough for the little patience that the dish restored to drain, so that the anger has
    // to come back.
    shift.Advance(2s);
    EXPECT_EQ(guest.node().Find("body")->Get<Skeleton>()->CurrentClip(), "angry");
    EXPECT_EQ(shift.Find<Image>("bubble/filling")->picture.Name(), "level/parts/patience-fill-red");
    EXPECT_NE(shift.Find("bubble/back")->colour, Color{}) << "the bubble should be red, too";
}

TEST(Donut, GuestsWhoGiveUpMakeRoomForOthers) {
    DonutLevel shift(9);
    auto level = GameManage::Instance();
    GameSetting.Condition_Level = NoRule;
    // The two waits below can take 200 + 60 seconds, so 500 keeps the level from running out of
    // time first.
    GameSetting.SecondsLeft() = 500;
    // CountCusTus is the number of the latest guest's order in the level's table.
    EXPECT_TRUE(shift.AdvanceUntil([&] { return level->CountCusTus == 6; }, 200s))
        << "guests who give up should make room until a sixth has come";
    // Jumps to the end of the table instead of waiting for all its orders. The count can then drop
    // only by starting over.
    level->CountCusTus = GameSetting.Max_Cus;  // the number of the last order
    EXPECT_TRUE(shift.AdvanceUntil([&] { return level->CountCusTus < GameSetting.Max_Cus; }, 60s));
    EXPECT_EQ(level->CountCusTus, 2) << "after the last order, the orders should start again with the second";
}

TEST(Donut, GuestsLookHappyWhenTheyOrder) {
    DonutLevel shift(9);
    // Remembers who was checked, since the happy clip is expected at the moment of ordering and
    // not for the whole wait.
    std::set<CustomerObject*> seen;
    shift.AdvanceUntil(
        [&] {
            for (auto& guest : GameSetting.LstCustomerCreate) {
                // The order of these tests matters: a guest who has not ordered yet must not enter
                // the set, or they would be skipped once they do.
                if (!guest || !guest->isOrder || !seen.insert(guest.Get()).second) continue;
                EXPECT_TRUE(guest->node().GetAllActive<Skeleton>().front()->CurrentClip().ends_with("happy"));
            }
            return seen.size() == 8;
        },
        90s);
    // The result of the wait above is ignored, so this keeps the test from passing when hardly
    // anybody was checked.
    EXPECT_GE(seen.size(), 4u);  // enough for this test, if fewer than eight came in time
}

TEST(Donut, AGuestCanBeTappedFromHeadToFoot) {
    DonutLevel shift(3);
    CustomerObject* guest = nullptr;
    // The condition also stores the guest it finds, so the pointer is set when the wait succeeds.
    ASSERT_TRUE(shift.AdvanceUntil([&] { return (guest = LeastPatientGuest()) != nullptr; }, 15s));
    // The heights are measured from the guest's own origin and converted to the canvas, so they
    // hold wherever the guest stands.
    for (float height : {20.0f, 110.0f, 190.0f})  // feet, chest, face
        EXPECT_EQ(TheInput().TopmostTargetAt(guest->node().ToCanvas() * Vec2{0, height}), guest->Place())
            << height;
}

TEST(Donut, ATapOnALockedStationOnlySaysWhenItOpens) {
    DonutLevel shift(1, 1, [] { Storage().SetInt("Tutorial11", 1); });  // skips the level's tutorial
    auto chef = CharacterObject::Instance();
    chef->hands.dishes = {2, 0};  // a donut without icing
    for (auto [station, explanation] :
         {std::pair{"box-icing-choc", "From level 3"}, {"fryer-3", "Opens with an upgrade"}}) {
        shift.Tap(station);
        shift.Advance(0.1s);
        EXPECT_TRUE(chef->ListTypePos.empty()) << station;  // the chef has nowhere to go
        ASSERT_TRUE(shift.Find("note/words")) << station;   // the text of the tooltip
        EXPECT_EQ(shift.Find<Text>("note/words")->PlainText(), explanation);
        shift.Advance(3s);
    }
    // The icing station must not have taken the plain donut while it was locked.
    EXPECT_EQ(chef->hands.dishes[0], 2);
}

TEST(Donut, TheResultAppearsSoonAfterTheLastGuestIsServed) {
    DonutLevel shift(4);
    KitchenBot bot(shift);
    // Both parts are needed: the second is also true when the list is empty, as it can be between
    // two guests.
    auto allServed = [level = GameManage::Instance()] {
        return level->CusNum_Level == 0 &&
               std::ranges::all_of(GameSetting.LstCustomerCreate, [](auto& guest) { return guest->isServe; });
    };
    ASSERT_TRUE(bot.PlayUntil(allServed, 200s));
    EXPECT_TRUE(shift.AdvanceUntil([&] { return shift.IsShown("win"); }, 4s));
    // LstCusID lists the guests who were served, CountCusTus is the number of the latest order.
    EXPECT_EQ(std::ssize(GameSetting.LstCusID), GameManage::Instance()->CountCusTus)
        << "all guests should count as served, including the last ones";
}

TEST(Donut, AnUnfinishedComboPaysWhenTheShiftEnds) {
    DonutLevel shift(3);
    ASSERT_TRUE(shift.AdvanceUntil([] { return !GameSetting.LstCustomerCreate.empty(); }, 1s));
    // No time passes between the three dishes or before the shift ends, so the combo cannot have
    // run out by itself. Its coins must come from the end of the shift.
    for (int dish = 0; dish < 3; ++dish)
        Emit(LevelEvent::DishServed, {.guest = GameSetting.LstCustomerCreate.front().Get()});
    Emit(LevelEvent::ShiftEnded);
    // The expected sum comes from Combo itself, so the test still holds if the rates change.
    EXPECT_EQ(GameSetting.Coins_Combo, Combo::CoinsFor(3));
    EXPECT_EQ(Achievement::Of(CombosOfThreeAward).score, 1);
}

TEST(Donut, ANewFoodIsIntroducedAndItsStationUnlocked) {
    DonutLevel shift(5);
    ASSERT_TRUE(shift.Find("new-dish"));
    EXPECT_EQ(shift.Find<DishView>("new-dish/dish")->ShownDish(), 4);  // a donut with sprinkles
    // The test taps nothing here, so the panel has to go away by itself. The station is checked
    // after that.
    EXPECT_TRUE(shift.AdvanceUntil([&] { return !shift.Find("new-dish"); }, 2s));
    EXPECT_EQ(shift.Find<Station>("box-sprinkles")->CurrentLook(), Station::Look::Idle);
}

TEST(Donut, AForgottenPanBurnsAndADoubleTapEmptiesIt) {
    DonutLevel shift(5);
    shift.Tap("box-dough");
    EXPECT_TRUE(shift.IsShown("box-dough/noted")) << "a mark should confirm the tap";
    auto* clock = shift.Find<ClockManage>("fryer-1/clock");
    // Cooked and burnt are awaited one after the other, which proves that the food passes through
    // a stage in which it can still be served.
    ASSERT_TRUE(shift.AdvanceUntil([&] { return clock->IsCooked(); }, 15s));
    ASSERT_TRUE(shift.AdvanceUntil([&] { return clock->IsBurnt(); }, 30s));
    EXPECT_TRUE(GameSetting.isItemFire);
    // No time passes between the two taps, which makes them a double tap.
    shift.Tap("fryer-1");
    shift.Tap("fryer-1");
    EXPECT_FALSE(clock->IsBurnt());
    EXPECT_TRUE(GameSetting.isItemRecebin) << "emptying the pan should count as throwing food away";
}

TEST(Donut, BurntFoodIsClearedWhenTheLevelIsWon) {
    DonutLevel shift(3);
    shift.Tap("box-dough");
    auto* pan = shift.Find<Station>("fryer-1");
    // Nobody takes the food out, so it goes on to burn. Without this wait the pan would have
    // nothing to clear.
    ASSERT_TRUE(shift.AdvanceUntil([&] { return pan->CurrentLook() == Station::Look::Burnt; }, 30s));
    GameManage::Instance()->TestButton(1);  // wins
    shift.Advance(1s);
    EXPECT_EQ(pan->CurrentLook(), Station::Look::Idle);
}

TEST(Donut, ASecondChanceKeepsFoodThatCannotBurn) {
    DonutLevel shift(5);
    // Set before the dough goes in, so the booster covers the whole time in the pan.
    GameSetting.isNofire = true;  // the booster that keeps food from burning
    shift.Tap("box-dough");
    auto* clock = shift.Find<ClockManage>("fryer-1/clock");
    ASSERT_TRUE(shift.AdvanceUntil([&] { return clock->IsCooked(); }, 15s));
    clock->ResetUsingBoost();  // the second chance calls this for each pan
    shift.Tap("fryer-1");
    // A dish in the chef's hands proves that the reset left the cooked food in the pan.
    EXPECT_TRUE(shift.AdvanceUntil([] { return CharacterObject::Instance()->hands.DishCount() == 1; }, 5s));
}

TEST(Donut, GuestsAndChefStandStillDuringAPause) {
    DonutLevel shift(3);
    ASSERT_TRUE(shift.AdvanceUntil([] { return !GameSetting.LstCustomerCreate.empty(); }, 1s));
    Ref<CustomerObject> guest = GameSetting.LstCustomerCreate.front();
    Node& chef = CharacterObject::Instance()->node();
    shift.Tap("juice-machine");
    // Gives the chef time to set off. A chef who was standing anyway would prove nothing about the
    // pause.
    shift.Advance(0.15s);
    OnPauseGame();
    // Taken after the pause began, so the two seconds that follow must not change them at all.
    Vec2 guestPosition = guest->node().position, chefPosition = chef.position;
    shift.Advance(2s);
    EXPECT_EQ(guest->node().position, guestPosition);
    EXPECT_EQ(chef.position, chefPosition);
    UnPauseGame();
    // After the pause, the guest has to finish the walk and order, and the chef has to finish the
    // errand begun before it.
    EXPECT_TRUE(shift.AdvanceUntil([&] { return guest->isOrder; }, 12s));
    EXPECT_FALSE(CharacterObject::Instance()->IsMoving);
    OnPauseGame();
    shift.Tap("box-dough");  // between the panels of a tutorial, taps reach the paused kitchen
    shift.Advance(1s);
    // The position alone would not show this: the running clip could play while the chef stays in
    // place.
    EXPECT_TRUE(shift.Find<Skeleton>("chef/body")->frozen) << "the chef should not run on the spot";
}

TEST(Donut, PansSizzleOnlyWhileTheyFry) {
    DonutLevel shift(5);
    // As the pans share it, the test uses a single pan, so that no other can keep the sound going.
    auto* sizzle = shift.Find<SoundSource>("loop-0");  // one sound for all pans
    auto* fryer = shift.Find<Skeleton>("fryer-1");
    shift.Tap("box-dough");
    ASSERT_TRUE(shift.AdvanceUntil([&] { return sizzle->IsPlaying(); }, 3s));
    OnPauseGame();
    shift.Advance(0.1s);
    EXPECT_FALSE(sizzle->IsPlaying());
    const Vec2 foodPosition = fryer->BonePosition("food");
    // Ten looks spread over 1.3 seconds, because food that swings could happen to be back at its
    // starting point at a single look.
    for (int i = 0; i < 10; ++i) {
        EXPECT_EQ(fryer->BonePosition("food"), foodPosition) << "the food should lie still during the pause";
        shift.Advance(0.13s);
    }
    UnPauseGame();
    shift.Advance(0.1s);
    EXPECT_TRUE(sizzle->IsPlaying());
    auto* clock = shift.Find<ClockManage>("fryer-1/clock");
    ASSERT_TRUE(shift.AdvanceUntil([&] { return clock->IsCooked(); }, 15s));
    // The food is still in the pan, so the sound must follow the frying and not the presence of
    // food.
    EXPECT_FALSE(sizzle->IsPlaying());
}
