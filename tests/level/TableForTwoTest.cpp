// Two friends share a table and an order. The second arrives a moment later, but they are served, lose patience and
// leave together.
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "chef/CharacterObject.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/HeartTimeLest.h"
#include "level/Meal.h"
#include "level/StatusObject.h"
#include "platform/skeleton/Skeleton.h"
#include "state/GameSetting.h"
#include "support/Equip.h"
#include "support/Playthrough.h"

// Plays a level in which the first guest brings a friend, once in each of two restaurants. The
// setup waits until both guests exist and keeps references to them. A test then lets both sit
// down, or holds the second one back on the way, before it serves them or lets them give up. Most
// checks compare the two guests, and each test ends by waiting until both references are empty.
struct TableForTwo : testing::TestWithParam<int>, Playthrough {
    TableForTwo()
        : Playthrough({
              .restaurant = GetParam(),
              .level = Level(),
              .setUp = [] { Equip(GetParam(), Level(), /*rank=*/1); },
          }) {}
    static int Level() { return GetParam() == 2 ? 30 : 60; }  // restaurant 3 has levels 41 to 70

    void SetUp() override {
        // Must be written before the level creates its first guest. The tests serve dishes 1 and 2
        // of this order.
        GameSetting._infoCusLevel[0] = {.ID = 1, .IDFood1 = 1, .IDFood2 = 2, .IDPos = 3};  // 3: a table for two
        ASSERT_TRUE(AdvanceUntil([] { return GameSetting.isStartGame; }, 10s));
        ASSERT_TRUE(AdvanceUntil([] { return !GameSetting.LstCustomerCreate.empty(); }, 5s));
        first = GameSetting.LstCustomerCreate.front();
        // The friend is created a little after the first guest, so the reference may still be
        // empty here.
        ASSERT_TRUE(AdvanceUntil([&] { return bool(first->companion); }, 1s));
        second = first->companion;
    }
    void WaitUntilBothSit() {
        ASSERT_TRUE(AdvanceUntil([&] { return first->isOrder && second->isOrder; }, 20s));
    }
    void SeatOnlyTheFirst() {
        // A guest has a place before sitting down, so this wait ends while the second is still
        // walking. The test must later call UnPauseAnimation, or that guest never arrives.
        ASSERT_TRUE(AdvanceUntil([&] { return second->Place(); }, 20s));
        second->OnPauseAnimation();  // stops on the way to the table
        ASSERT_TRUE(AdvanceUntil([&] { return first->isOrder; }, 20s));
    }
    bool WaitUntilBothLeave() {
        // The references become empty once the guests are removed, which is later than when they
        // give up their places.
        return AdvanceUntil([&] { return !first && !second; }, 40s);
    }
    void Serve(ItemClick& seat, int dish) {  // the chef brings the dish; she serves both seats from one spot
        // The dish is put straight into the chef's hands, so nothing has to be cooked. The wait
        // ends when she has no stops left.
        auto chef = CharacterObject::Instance();
        chef->hands.dishes = {dish, 0};  // 0: an empty hand
        chef->SendChef({.chefSpot = first->idClick, .place = &seat});
        AdvanceUntil([&] { return chef->ListTypePos.empty(); }, 5s);
    }
    static std::string LookOf(const CustomerObject& guest) {
        return guest.node().Find("body")->Get<Skeleton>()->figure;
    }
    static size_t DishCount(const CustomerObject& guest) { return guest.meal->node().Children().size(); }
    Ref<CustomerObject> first, second;
};
INSTANTIATE_TEST_SUITE_P(Restaurant, TableForTwo, testing::Values(2, 3), testing::PrintToStringParamName());

TEST_P(TableForTwo, ServingEitherFriendServesBoth) {
    WaitUntilBothSit();
    EXPECT_EQ(LookOf(*first), LookOf(*second));
    // Dish 1 goes to the second seat and dish 2 to the first, so both directions of sharing are
    // tested.
    Serve(*second->Place(), 1);
    EXPECT_EQ(first->ProductID, std::vector{2}) << "only the second dish should still be missing";
    EXPECT_EQ(second->ProductID, std::vector{2});
    EXPECT_EQ(GameSetting.Current_Dishes, 1) << "a dish for both friends should count once";
    Serve(*first->Place(), 2);
    EXPECT_TRUE(first->isServe && second->isServe);
    EXPECT_EQ(DishCount(*first), 2u);
    EXPECT_EQ(DishCount(*second), 2u) << "each friend should get their own dishes";
    EXPECT_EQ(second->PriceFood, 0) << "only the first friend should pay";
    // Waiting stops as soon as the first guest has no place, so the next check fails if the friend
    // gets up later.
    ASSERT_TRUE(AdvanceUntil([&] { return !first->Place(); }, 20s));
    EXPECT_FALSE(second->Place()) << "the second friend should leave with the first";
    EXPECT_TRUE(WaitUntilBothLeave());
}

TEST_P(TableForTwo, BothGiveUpTogether) {
    WaitUntilBothSit();
    // Only the first guest runs out of patience. The friend must follow without a change to their
    // own timer.
    first->StatusObj->TimeLest->timeTemp = 0.1f;  // seconds of patience left
    EXPECT_TRUE(WaitUntilBothLeave());
    EXPECT_TRUE(GameSetting.isHungry) << "the level should record that a guest left unserved";
}

TEST_P(TableForTwo, ALateFriendStillGetsFood) {
    SeatOnlyTheFirst();
    Hands wholeOrder{.dishes = {1, 2}};
    // Completes the order while the friend is still walking, so the friend's dishes have to appear
    // on arrival.
    first->TakeDishes(wholeOrder);
    second->UnPauseAnimation();
    ASSERT_TRUE(AdvanceUntil([&] { return second->isOrder; }, 6s));
    EXPECT_EQ(DishCount(*second), 2u);
    EXPECT_TRUE(WaitUntilBothLeave());
}

TEST_P(TableForTwo, ALateFriendWhoFindsTheOtherGoneLeaves) {
    SeatOnlyTheFirst();
    first->ExitTimeLest();  // gives up
    // Gives the first guest time to go before the friend walks on.
    Advance(10s);
    second->UnPauseAnimation();
    EXPECT_TRUE(WaitUntilBothLeave());
}
