#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/LevelState.h"
#include "platform/sound/SoundSource.h"
#include "support/Shift.h"

TEST(Donut, AGuestComesInOrdersIsServedPaysAndGoes) {
    Shift shift(3);
    ASSERT_TRUE(shift.AdvanceUntil([] { return !GameSetting.LstCustomerCreate.empty(); }, 1s));
    Ref<CustomerObject> guest = GameSetting.LstCustomerCreate.front();
    ASSERT_TRUE(shift.AdvanceUntil([&] { return guest && guest->isOrder; }, 12s));
    ASSERT_FALSE(guest->ProductID.empty());
    auto chef = CharacterObject::Instance();
    chef->hands.dish = {guest->ProductID[0], guest->ProductID.size() > 1 ? guest->ProductID[1] : 0};
    int coins = GameSetting.Current_Coins;
    chef->SendChef({guest->idClick, guest->Place()});
    ASSERT_TRUE(shift.AdvanceUntil([&] { return guest->isServe; }, 3s));
    shift.Advance(1.5s);
    EXPECT_GT(GameSetting.Current_Coins, coins);
    EXPECT_TRUE(shift.AdvanceUntil([&] { return !guest; }, 30s));
}

TEST(Donut, AForgottenPanBurnsAndADoubleTapThrowsItAway) {
    Shift shift(5);
    shift.Tap("box-dough");
    auto* clock = shift.Find<ClockManage>("fryer-1/clock");
    ASSERT_TRUE(shift.AdvanceUntil([&] { return clock->isComplete; }, 15s));
    ASSERT_TRUE(shift.AdvanceUntil([&] { return clock->isDone; }, 30s));
    EXPECT_TRUE(GameSetting.isItemFire);
    shift.Tap("fryer-1");
    shift.Tap("fryer-1");
    EXPECT_FALSE(clock->isDone);
    EXPECT_TRUE(GameSetting.isItemRecebin);
}

TEST(Donut, AfterASecondChanceFoodThatNeverBurnsCanStillBeTaken) {
    Shift shift(5);
    GameSetting.isNofire = true;
    shift.Tap("box-dough");
    auto* clock = shift.Find<ClockManage>("fryer-1/clock");
    ASSERT_TRUE(shift.AdvanceUntil([&] { return clock->isComplete; }, 15s));
    clock->ResetUsingBoost();
    shift.Tap("fryer-1");
    EXPECT_TRUE(shift.AdvanceUntil([] { return CharacterObject::Instance()->hands.Held() == 1; }, 5s));
}

TEST(Donut, NobodyWalksOnWhileTheLevelStandsAndAllGoOnAfterwards) {
    Shift shift(3);
    ASSERT_TRUE(shift.AdvanceUntil([] { return !GameSetting.LstCustomerCreate.empty(); }, 1s));
    Ref<CustomerObject> guest = GameSetting.LstCustomerCreate.front();
    Node& chef = CharacterObject::Instance()->node();
    shift.Tap("juice-machine");
    shift.Advance(0.15s);
    OnPauseGame();
    Vec2 guestStands = guest->node().at, chefStands = chef.at;
    shift.Advance(2s);
    EXPECT_EQ(guest->node().at, guestStands);
    EXPECT_EQ(chef.at, chefStands);
    UnPauseGame();
    EXPECT_TRUE(shift.AdvanceUntil([&] { return guest->isOrder; }, 12s));
    EXPECT_FALSE(CharacterObject::Instance()->IsMoving);
}

TEST(Donut, PansSizzleOnlyWhileTheyFry) {
    Shift shift(5);
    auto* sizzle = shift.Find<SoundSource>("loop-0");
    shift.Tap("box-dough");
    ASSERT_TRUE(shift.AdvanceUntil([&] { return sizzle->IsPlaying(); }, 3s));
    OnPauseGame();
    shift.Advance(0.1s);
    EXPECT_FALSE(sizzle->IsPlaying());
    UnPauseGame();
    shift.Advance(0.1s);
    EXPECT_TRUE(sizzle->IsPlaying());
    auto* clock = shift.Find<ClockManage>("fryer-1/clock");
    ASSERT_TRUE(shift.AdvanceUntil([&] { return clock->isComplete; }, 15s));
    EXPECT_FALSE(sizzle->IsPlaying());
}
