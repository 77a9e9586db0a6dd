// A tap on the cupcake throws one to the guest with the least patience left. Whatever happens during its flight,
// exactly one is used up.
#include <gtest/gtest.h>

#include <vector>

#include "app/Boosters.h"
#include "kitchen/Hands.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/HeartTimeLest.h"
#include "level/StatusObject.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Text.h"
#include "state/Cupcakes.h"
#include "support/FollowTutorial.h"
#include "support/KitchenShift.h"
#include "support/RestaurantNumbers.h"
#include "support/SaveScreenshot.h"
#include "tutorials/TutorialHC.h"

namespace {
// Without the second of two friends (cusfollow), who gives up together with the first.
std::vector<CustomerObject*> WaitingGuests() {
    std::vector<CustomerObject*> waiting;
    for (auto& guest : GameSetting.LstCustomerCreate)
        if (guest->isOrder && !guest->isServe && !guest->cusfollow) waiting.push_back(guest.Get());
    return waiting;
}
float& Patience(CustomerObject* guest) { return guest->StatusObj->TimeLest->timeTemp; }
float MaxPatience(CustomerObject* guest) { return guest->StatusObj->TimeLest->times; }

// A level in which some guests are already waiting.
struct CupcakeShift : KitchenShift {
    explicit CupcakeShift(size_t minGuests, int cupcakes = 3) : KitchenShift(BurgerTerrace, 45, 1) {
        Cupcakes::Add(cupcakes - Cupcakes::Count());
        Advance(0.1s);
        EXPECT_TRUE(AdvanceUntil([&] { return WaitingGuests().size() >= minGuests; }, 60s));
    }
};
}  // namespace

TEST(CupcakeThrow, GoesToTheGuestWhoWouldLeaveFirst) {
    CupcakeShift shift(3);
    auto guests = WaitingGuests();
    Patience(guests[0]) = 12;
    Patience(guests[1]) = Patience(guests[2]) = 5;  // the first of the two gets the cupcake
    SaveScreenshot("impatient");
    for (int tap = 0; tap < 3; ++tap) shift.Tap("cupcake");
    EXPECT_EQ(Cupcakes::Count(), 2) << "only one cupcake should fly at a time";
    EXPECT_EQ(shift.Find<Text>("cupcake-count")->PlainText(), "2");
    shift.Advance(0.3s);
    SaveScreenshot("flies");
    shift.Advance(0.7s);
    SaveScreenshot("landed");
    shift.Advance(1s);
    SaveScreenshot("patient");
    EXPECT_GT(Patience(guests[1]), MaxPatience(guests[1]) - 2);
    EXPECT_LT(Patience(guests[0]), 12);
    EXPECT_LT(Patience(guests[2]), 5);
    EXPECT_FALSE(guests[1]->isAngry);
}

TEST(CupcakeThrow, WastesNoneWhenItIsTooLateToHelp) {
    CupcakeShift shift(1);
    // The time is up or a rule is broken, but the guests are still there. A second chance may be offered during the tap.
    for (auto state : {GameManage::EndState::Ending, GameManage::EndState::Shown}) {
        GameManage::Instance()->_endGame = state;
        shift.Tap("cupcake");
        EXPECT_EQ(Cupcakes::Count(), 3);
    }
}

TEST(CupcakeThrow, WorksAgainAfterAGuestWasServedMeanwhile) {
    CupcakeShift shift(1);
    CustomerObject* guest = WaitingGuests()[0];
    shift.Tap("cupcake");
    shift.Advance(0.2s);
    constexpr int PatienceBooster = 5;
    GetBooster(PatienceBooster).Count() = 1;
    shift.Tap("booster-2");
    EXPECT_EQ(GetBooster(PatienceBooster).Count(), 1) << "the only guest is about to get the cupcake";
    while (!guest->isServe) {
        Hands hands{.dishes = {guest->ProductID.front()}};
        guest->TakeDishes(hands);
    }
    shift.Advance(3s);
    EXPECT_TRUE(shift.AdvanceUntil([] { return !WaitingGuests().empty(); }, 60s));
    shift.Tap("cupcake");
    EXPECT_EQ(Cupcakes::Count(), 1) << "it should be possible to throw the next cupcake";
}

TEST(CupcakeThrow, CostsOneCupcakeIfTheLevelIsLostMeanwhile) {
    CupcakeShift shift(1);
    shift.Tap("cupcake");
    GameManage::Instance()->TestButton(2);  // loses
    shift.Advance(4s);
    EXPECT_EQ(Cupcakes::Count(), 2);
}

TEST(CupcakeThrow, HasATutorialThatNeedsNoCupcake) {
    constexpr int UnlockLevel = 22;  // introduces cupcakes
    Playthrough play({.restaurant = BreakfastHouse, .level = UnlockLevel, .setUp = [] {
                          Equip(BreakfastHouse, UnlockLevel, 1);
                          Storage().DeleteKey("Tutorial122");  // not seen yet; Equip has marked it as seen
                      }});
    ASSERT_TRUE(play.AdvanceUntil([] { return bool{TutorialHC::Instance()}; }, 20s));
    EXPECT_EQ(FollowTutorial(play), (std::vector{19, 20}));  // as numbered in content/tutorials/breakfast.json
    EXPECT_TRUE(Storage().HasKey("Tutorial122"));
    EXPECT_EQ(Cupcakes::Count(), 0);
    play.Advance(2s);
    SaveScreenshot("taught");
    auto guests = WaitingGuests();
    ASSERT_FALSE(guests.empty());
    EXPECT_FALSE(guests[0]->isAngry) << "the tutorial should have made the guest patient again";
}

TEST(CupcakeThrow, NeedsACupcake) {
    CupcakeShift shift(1, /*cupcakes=*/0);
    float patience = Patience(WaitingGuests()[0]);
    shift.Tap("cupcake");
    shift.Advance(2s);
    EXPECT_LT(Patience(WaitingGuests()[0]), patience);
    EXPECT_EQ(Cupcakes::Count(), 0);
}
