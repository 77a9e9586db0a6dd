// Two friends share a table. Whatever happens to the first also happens to the second, who arrives a moment later.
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

struct TableForTwo : testing::TestWithParam<int>, Playthrough {
    TableForTwo()
        : Playthrough(
              {.restaurant = GetParam(), .level = Level(), .before = [] { Equip(GetParam(), Level(), 1); }}) {}
    static int Level() { return GetParam() == 2 ? 30 : 60; }

    void SetUp() override {
        GameSetting._infoCusLevel[0] = {1, 1, 2, 0, 3};
        ASSERT_TRUE(AdvanceUntil([] { return GameSetting.isStartGame; }, 10s));
        ASSERT_TRUE(AdvanceUntil([] { return !GameSetting.LstCustomerCreate.empty(); }, 5s));
        first = GameSetting.LstCustomerCreate.front();
        ASSERT_TRUE(AdvanceUntil([&] { return bool(first->companion); }, 1s));
        second = first->companion;
    }
    void BothSitDown() {
        ASSERT_TRUE(AdvanceUntil([&] { return first->isOrder && second->isOrder; }, 20s));
    }
    void OnlyTheFirstSitsDown() {
        ASSERT_TRUE(AdvanceUntil([&] { return second->Place(); }, 20s));
        second->OnPauseAnimation();
        ASSERT_TRUE(AdvanceUntil([&] { return first->isOrder; }, 20s));
    }
    bool BothAreGone() {
        return AdvanceUntil([&] { return !first && !second; }, 40s);
    }
    void Serve(ItemClick& at, int dish) {
        auto chef = CharacterObject::Instance();
        chef->hands.dish = {dish, 0};
        chef->SendChef({first->idClick, &at});
        AdvanceUntil([&] { return chef->ListTypePos.empty(); }, 5s);
    }
    static std::string FigureOf(const CustomerObject& guest) {
        return guest.node().Find("body")->Get<Skeleton>()->figure;
    }
    static size_t PlateCount(const CustomerObject& guest) { return guest.meal->node().Children().size(); }
    Ref<CustomerObject> first, second;
};
INSTANTIATE_TEST_SUITE_P(Restaurant, TableForTwo, testing::Values(2, 3), testing::PrintToStringParamName());

TEST_P(TableForTwo, ATapOnEitherSeatServesBothAndOnePays) {
    BothSitDown();
    EXPECT_EQ(FigureOf(*first), FigureOf(*second));
    Serve(*second->Place(), 1);
    EXPECT_EQ(first->ProductID, std::vector{2});
    EXPECT_EQ(second->ProductID, std::vector{2});
    EXPECT_EQ(GameSetting.Current_Dishes, 1);
    Serve(*first->Place(), 2);
    EXPECT_TRUE(first->isServe && second->isServe);
    EXPECT_EQ(PlateCount(*first), 2u);
    EXPECT_EQ(PlateCount(*second), 2u) << "each friend gets a plate of their own";
    EXPECT_EQ(second->PriceFood, 0);
    ASSERT_TRUE(AdvanceUntil([&] { return !first->Place(); }, 20s));
    EXPECT_FALSE(second->Place()) << "the second friend should leave with the first";
    EXPECT_TRUE(BothAreGone());
}

TEST_P(TableForTwo, BothGiveUpTogether) {
    BothSitDown();
    first->StatusObj->TimeLest->timeTemp = 0.1f;
    EXPECT_TRUE(BothAreGone());
    EXPECT_TRUE(GameSetting.isHungry);
}

TEST_P(TableForTwo, AFriendWhoComesTooLateForTheFoodLeavesWithTheOther) {
    OnlyTheFirstSitsDown();
    Hands full{{1, 2}};
    first->TakeDishes(full);
    second->UnPauseAnimation();
    ASSERT_TRUE(AdvanceUntil([&] { return second->isOrder; }, 6s));
    EXPECT_EQ(PlateCount(*second), 2u);
    EXPECT_TRUE(BothAreGone());
}

TEST_P(TableForTwo, AFriendWhoFindsTheOtherGoneTurnsBack) {
    OnlyTheFirstSitsDown();
    first->ExitTimeLest();
    Advance(10s);
    second->UnPauseAnimation();
    EXPECT_TRUE(BothAreGone());
}
