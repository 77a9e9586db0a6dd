// What boosters do in a level, and when they are taken from the player's stock.
#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "app/Boosters.h"
#include "app/LevelSetup.h"
#include "kitchen/ClockManage.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/HeartTimeLest.h"
#include "level/StatusObject.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Input.h"
#include "state/GameConstan.h"
#include "state/Prices.h"
#include "support/DonutLevel.h"
#include "support/RestaurantNumbers.h"
#include "support/RunningLevel.h"

namespace {
// GetBooster() takes these numbers. Subtract 3 from a tapped booster's number to get its button,
// so FastCooking, 6, is booster-3. EachChosenBoosterHasItsOwnEffect also relies on 1 to 4 being
// consecutive.
constexpr int NoBurn = 1, QuickPans = 2, DoubleCoins = 3,  // chosen before a level
    Speed = 4, Patience = 5, FastCooking = 6;  // tapped during a level: buttons booster-1 to booster-3

// The rule for this star of level 5 is that nothing may burn, so a burnt donut can end the
// attempt. That is why FryDonut() lets it burn only after timing the walk and the frying.
constexpr int Level = 5, Rank = 1;  // `Rank` is the star to win

// Marks the three tapped boosters as already introduced to the player. Tests pass it to DonutLevel
// as the set-up, or call it first in a set-up of their own.
void UnlockBoosters() {
    for (int booster : {Speed, Patience, FastCooking}) Storage().SetInt(GetBooster(booster).introducedKey, 1);
}

// The times are in seconds of game time. They mean little alone: the tests compare them with those
// of a level without boosters, or with a rough minimum.
struct Measurements {
    double walkSeconds = 0, cookSeconds = 0;
    bool burns = false, hasQuickDial = false;  // hasQuickDial: the pan's clock has the dial for QuickPans
    int price = 0;
};
// Sends one portion of dough through the first pan and notes each stage as it passes. The pan must
// be free at the start, or the walk would seem to take no time.
Measurements FryDonut(DonutLevel& shift) {
    auto* clock = shift.Find<ClockManage>("fryer-1/clock");
    // Gives the game time that passes until the condition holds. A condition that never holds
    // isn't reported here: the result is then about 40, which the caller's comparison has to
    // catch.
    auto secondsUntil = [&](const std::function<bool()>& condition) {
        double start = TheStage().gameTime;
        shift.AdvanceUntil(condition, 40s);
        return TheStage().gameTime - start;
    };
    Measurements measured;
    shift.Tap("box-dough");
    // The clock stops being free when the dough reaches the pan, so this covers the chef's walk
    // and no frying.
    measured.walkSeconds = secondsUntil([&] { return !clock->IsFree(); });
    // Has to be read now, while the donut is frying, because this is the dial for cooking.
    measured.hasQuickDial = shift.IsShown("fryer-1/clock/cooking-quick");
    // Starts when the dough is in the pan, so a faster chef doesn't shorten it.
    measured.cookSeconds = secondsUntil([&] { return clock->IsCooked(); });
    // With NoBurn this waits the whole 40 seconds and gives false.
    measured.burns = shift.AdvanceUntil([&] { return clock->IsBurnt(); }, 40s);
    constexpr int PlainDonut = 2;
    measured.price = PriceOfDish(DonutShop, PlainDonut);
    return measured;
}
}

// Each expectation compares `booster` with the one that should cause the effect. So it also checks
// that the other three boosters don't cause it.
TEST(Boosters, EachChosenBoosterHasItsOwnEffect) {
    // In the order of the boosters' numbers. With isUsingSpeed, the level begins with the speed booster in use.
    constexpr bool ChosenBoosterSetting::*choices[]{
        &ChosenBoosterSetting::isNofire, &ChosenBoosterSetting::isNoTimer, &ChosenBoosterSetting::isNoPrice,
        &ChosenBoosterSetting::isUsingSpeed};
    DonutLevel shiftWithoutBooster(Level, Rank, UnlockBoosters);
    const Measurements usual = FryDonut(shiftWithoutBooster);
    EXPECT_TRUE(usual.burns);
    for (int booster = 1; booster <= 4; ++booster) {
        SCOPED_TRACE("booster " + std::to_string(booster));
        // The choice is made in the set-up because these boosters take effect from the beginning
        // of the level.
        DonutLevel shift(Level, Rank, [&] {
            UnlockBoosters();
            GameSetting.*choices[booster - 1] = true;
        });
        EXPECT_EQ(shift.IsShown("no-fire"), booster == NoBurn);
        const Measurements boosted = FryDonut(shift);
        EXPECT_EQ(shift.IsShown("double-coins"), booster == DoubleCoins);
        EXPECT_EQ(boosted.burns, booster != NoBurn);
        EXPECT_EQ(boosted.hasQuickDial, booster == QuickPans);
        // If a donut usually fries for 4 seconds, QuickPans has to bring that down to 2, give or
        // take 0.1, and the others have to leave it at 4.
        EXPECT_NEAR(boosted.cookSeconds, usual.cookSeconds / (booster == QuickPans ? 2 : 1), 0.1);
        EXPECT_EQ(boosted.price, usual.price * (booster == DoubleCoins ? 2 : 1));
        // The factor 0.9 leaves room for small differences between two runs: a walk of 1 second
        // counts as faster only below 0.9 seconds.
        EXPECT_EQ(boosted.walkSeconds < usual.walkSeconds * 0.9, booster == Speed);
        for (int other = 1; other <= 4; ++other)  // a new player has three of each
            EXPECT_EQ(GetBooster(other).Count(), other == booster ? 2 : 3) << "booster " << other;
    }
}

TEST(Boosters, RestartingALevelCostsNoBoosters) {
    DonutLevel shift(Level, Rank, [] {
        UnlockBoosters();
        GameSetting.DoubleCoins() = true;
        // With just one of each, a booster that isn't given back can't be used in the second
        // attempt.
        for (int booster : {DoubleCoins, Speed, FastCooking}) GetBooster(booster).Count() = 1;
    });
    // The second round shows that a restart gives back boosters that were themselves given back.
    // DoubleCoins, Speed and FastCooking go from 0, 0, 0 after the taps to 1, 1, 1 with the
    // restart, then to 0, 1, 1 once the new attempt has begun.
    for (int attempt = 0; attempt < 2; ++attempt) {
        for (const char* button : {"booster-1", "booster-3"}) shift.Tap(button);
        for (int booster : {DoubleCoins, Speed, FastCooking}) EXPECT_EQ(GetBooster(booster).Count(), 0);
        shift.Tap("button-pause");
        shift.Advance(1s);
        shift.Tap("button-restart");
        shift.Advance(1s);
        shift.Tap("words-yes");
        // Wait for the old attempt to stop first. Otherwise the next line would be satisfied at
        // once by the attempt that is still running.
        ASSERT_TRUE(shift.AdvanceUntil([] { return !GameSetting.isStartGame; }, 10s));
        ASSERT_TRUE(shift.AdvanceUntil([] { return GameSetting.isStartGame; }, 30s));
        EXPECT_TRUE(GameSetting.DoubleCoins());
        // The restart gave back all three boosters, but the new attempt has already used DoubleCoins again.
        for (int booster : {Speed, FastCooking}) EXPECT_EQ(GetBooster(booster).Count(), 1);
    }
}

TEST(Boosters, ATappedBoosterEndsWithItsLevel) {
    DonutLevel shift(Level, Rank, UnlockBoosters);
    auto* pan = shift.Find<ClockManage>("fryer-1/clock");
    // The dough has to be in the pan before FastCooking is tapped, because the test is about food
    // that is already frying.
    shift.Tap("box-dough");
    ASSERT_TRUE(shift.AdvanceUntil([&] { return !pan->IsFree(); }, 5s));
    for (auto [booster, button] : {std::pair{Speed, "booster-1"}, {FastCooking, "booster-3"}}) {
        shift.Tap(button);
        shift.Advance(0.2s);
        EXPECT_EQ(GetBooster(booster).Count(), 2) << "one of three should be used up";
        GetBooster(booster).Count() = 0;  // none is left for the next attempt
    }
    // The donut has now fried for roughly 1.4 seconds, and its usual time is more than 2, as the
    // last line of this test checks.
    shift.Advance(1s);
    EXPECT_TRUE(pan->IsCooked()) << "food that was already frying should be done sooner, too";
    PlayAgain();
    ASSERT_TRUE(shift.AdvanceUntil([] { return !GameSetting.isStartGame; }, 10s));
    ASSERT_TRUE(shift.AdvanceUntil([] { return GameSetting.isStartGame; }, 30s));
    shift.Advance(1s);
    // The stock is empty, so an attempt to use the boosters again would lead to this offer.
    EXPECT_FALSE(shift.IsShown("booster-info")) << "no booster should be offered for sale unasked";
    EXPECT_GT(FryDonut(shift).cookSeconds, 2) << "food should take its usual time again";
}

TEST(Boosters, ThePatienceBoosterSavesEveryWaitingGuest) {
    DonutLevel shift(Level, Rank, UnlockBoosters);
    std::vector<Ref<HeartTimeLest>> waiting;  // the patience of each guest who waits to be served
    ASSERT_TRUE(shift.AdvanceUntil(
        [&] {
            // The condition runs again and again, so the list has to start empty each time or it
            // would count the same guest twice.
            waiting.clear();
            for (auto& guest : GameSetting.LstCustomerCreate)
                if (guest->isOrder) waiting.push_back(guest->StatusObj->TimeLest);
            return waiting.size() >= 2;
        },
        30s));
    // So little is left that these guests can still be there at the end only if the booster works.
    for (auto& patience : waiting) patience->timeTemp = 0.5f;  // seconds left
    for (auto& guest : GameSetting.LstCustomerCreate) guest->GivesNoLike() = true;
    GetBooster(Patience).Count() = 1;
    // Pretends that the recorded guests do or don't wait, then taps the booster. Guests who may
    // have come later keep their state, and those without a StatusObj are skipped.
    auto tapBooster = [&](bool somebodyWaits) {
        for (auto& guest : GameSetting.LstCustomerCreate)
            if (guest->StatusObj && std::ranges::count(waiting, guest->StatusObj->TimeLest))
                guest->isOrder = somebodyWaits;
        shift.Tap("booster-2");
        shift.Advance(0.1s);
    };
    tapBooster(/*somebodyWaits=*/false);
    EXPECT_EQ(GetBooster(Patience).Count(), 1) << "the booster should be kept while no guest waits";
    tapBooster(/*somebodyWaits=*/true);
    EXPECT_EQ(GetBooster(Patience).Count(), 0);
    for (auto& patience : waiting)
        EXPECT_FALSE(patience->node().GetInParents<CustomerObject>()->GivesNoLike())
            << "the like should be back, too, even if the guest is served at once";
    // The stock is empty now, and a tap on an empty booster normally opens the offer.
    tapBooster(/*somebodyWaits=*/true);
    EXPECT_FALSE(shift.IsShown("booster-info")) << "the second of two quick taps should not open an offer";
    // About 1.5 seconds after the booster was used, a further tap must still be ignored, although
    // there is one in stock again.
    GetBooster(Patience).Count() = 1;
    shift.Advance(1.3s);
    tapBooster(/*somebodyWaits=*/true);
    EXPECT_EQ(GetBooster(Patience).Count(), 1)
        << "none should be wasted before the guests' patience has risen";
    shift.Advance(3s);
    // The reference is checked first because a guest who has left would take the patience object
    // along.
    for (auto& patience : waiting)  // full patience is `times`, and some of it has drained since the refill
        ASSERT_TRUE(patience && patience->timeTemp > patience->times - 3);
}

TEST(Boosters, ACookWhoGoesOnTappingBuysNone) {
    DonutLevel shift(Level, Rank, &UnlockBoosters);
    GetBooster(Speed).Count() = 0;
    constexpr int Gems = 50;
    GameConstan.SetGem(Gems);
    // Taken before the offer opens, because the later taps go to these points on the screen,
    // whatever lies there by then.
    const Vec2 station = shift.Find("box-dough")->CanvasPosition(),
               bin = shift.Find("trash-bin")->CanvasPosition();
    shift.Tap("booster-1");  // opens the offer; its buttons that buy cover the bin
    // The taps come 0.3 to 1.8 seconds after the offer was requested, the last three where its
    // buttons are. The player has enough gems, so an accepted tap would show in their number.
    for (int tap = 0; tap < 6; ++tap) {
        shift.Advance(0.3s);
        shift.Tap(tap < 3 ? station : bin);
    }
    EXPECT_EQ(GameConstan.GetGem(), Gems);
    // Taken while the offer is open, so that the next tap can hit the same place just after the
    // offer was closed.
    const Vec2 wallet = shift.Find("booster-info/wallet-gems")->CanvasPosition();
    shift.Tap("booster-info/button-close");
    shift.Tap(wallet);
    shift.Advance(1s);
    ASSERT_FALSE(shift.IsShown("booster-info")) << "the player should be able to go on cooking at once";
    ASSERT_FALSE(shift.IsShown("shop")) << "the shop should not open while the level is running";

    // The counterpart: after a pause of a second, a deliberate tap does buy.
    shift.Tap("booster-1");
    shift.Advance(1s);
    shift.Tap("booster-info/buy-one");
    EXPECT_LT(GameConstan.GetGem(), Gems);
}

TEST(Boosters, NoneIsWastedOnceEverybodyIsServed) {
    DonutLevel shift(Level, Rank, &UnlockBoosters);
    shift.Advance(1s);
    GameManage::Instance()->CusNum_Level = 0;  // nobody else will come
    for (auto& guest : GameSetting.LstCustomerCreate) guest->isServe = true;
    shift.Advance(0.2s);
    shift.Tap("booster-3");
    EXPECT_EQ(GetBooster(FastCooking).Count(), 3) << "while the last guests pay";
    const Vec2 booster = shift.Find("booster-3")->CanvasPosition();
    MissGoal();
    shift.Advance(0.9s);
    // The finger goes down before the offer opens and comes up after it, so neither moment alone
    // tells that the tap is too late.
    TheInput().Down(booster);
    ASSERT_TRUE(shift.AdvanceUntil([&] { return shift.IsShown("more-customers"); }, 1s));
    TheInput().Up(booster);
    shift.Advance(0.1s);
    EXPECT_EQ(GetBooster(FastCooking).Count(), 3) << "if the offer of more guests opens during the tap";
}
