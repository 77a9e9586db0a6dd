// Boosters that the player chose or bought work in the level they are for, and are used up once.
#include "app/Boosters.h"
#include "app/LevelSetup.h"
#include "kitchen/ClockManage.h"
#include "level/CustomerObject.h"
#include "level/HeartTimeLest.h"
#include "level/StatusObject.h"
#include "platform/storage/KeyValueStore.h"
#include "state/Prices.h"
#include "support/Shift.h"

namespace {
void UnlockBoosters() {
    for (int number : {4, 5, 6}) Storage().SetInt(GetBooster(number).unveiledKey, 1);
}

struct Kitchen {
    double walkSeconds = 0, cookSeconds = 0;
    bool burns = false, hasQuickDial = false;
    int price = 0;
};
Kitchen Try(Shift& shift) {
    auto* clock = shift.Find<ClockManage>("fryer-1/clock");
    auto secondsUntil = [&](const std::function<bool()>& holds) {
        double start = TheStage().gameTime;
        shift.AdvanceUntil(holds, 40s);
        return TheStage().gameTime - start;
    };
    Kitchen kitchen;
    shift.Tap("box-dough");
    kitchen.walkSeconds = secondsUntil([&] { return !clock->IsFree(); });
    kitchen.hasQuickDial = shift.IsShown("fryer-1/clock/cooking-quick");
    kitchen.cookSeconds = secondsUntil([&] { return clock->IsCooked(); });
    kitchen.burns = shift.AdvanceUntil([&] { return clock->IsBurnt(); }, 40s);
    kitchen.price = PriceOfDish(1, 2);
    return kitchen;
}
}

TEST(Boosters, BoostersChosenBeforeTheLevelWorkInIt) {
    Shift usual(5, 1, UnlockBoosters);
    const Kitchen plain = Try(usual);
    EXPECT_TRUE(plain.burns);
    constexpr bool ChosenSetting::*choices[]{&ChosenSetting::isNofire, &ChosenSetting::isNoTimer,
                                             &ChosenSetting::isNoPrice, &ChosenSetting::isUsingSpeed};
    for (int number = 1; number <= 4; ++number) {
        Shift shift(5, 1, [&] { UnlockBoosters(), GameSetting.*choices[number - 1] = true; });
        const Kitchen helped = Try(shift);
        EXPECT_EQ(helped.burns, number != 1);
        EXPECT_EQ(helped.hasQuickDial, number == 2);
        EXPECT_NEAR(helped.cookSeconds, plain.cookSeconds / (number == 2 ? 2 : 1), 0.1) << number;
        EXPECT_EQ(helped.price, plain.price * (number == 3 ? 2 : 1)) << number;
        EXPECT_EQ(helped.walkSeconds < plain.walkSeconds * 0.9, number == 4) << number;
        for (int other = 1; other <= 4; ++other)
            EXPECT_EQ(GetBooster(other).Held(), other == number ? 2 : 3) << number << ", " << other;
    }
}

TEST(Boosters, ABoosterForTheWholeLevelIsPaidOnceHoweverOftenTheLevelRestarts) {
    Shift shift(5, 1, [] {
        UnlockBoosters(), GameSetting.isNoPrice = true;
        for (int chosenOrTapped : {3, 4, 6}) GetBooster(chosenOrTapped).Held() = 1;
    });
    for (int time = 0; time < 2; ++time) {
        for (const char* tapped : {"booster-1", "booster-3"}) shift.Tap(tapped);
        for (int chosenOrTapped : {3, 4, 6}) EXPECT_EQ(GetBooster(chosenOrTapped).Held(), 0);
        shift.Tap("button-pause");
        shift.Advance(1s);
        shift.Tap("button-restart");
        shift.Advance(1s);
        shift.Tap("words-yes");
        ASSERT_TRUE(shift.AdvanceUntil([] { return !GameSetting.isStartGame; }, 10s));
        ASSERT_TRUE(shift.AdvanceUntil([] { return GameSetting.isStartGame; }, 30s));
        EXPECT_TRUE(GameSetting.isNoPrice);
        for (int tapped : {4, 6}) EXPECT_EQ(GetBooster(tapped).Held(), 1);
    }
}

TEST(Boosters, ATappedBoosterEndsWithItsLevel) {
    Shift shift(5, 1, UnlockBoosters);
    int held = 3;
    for (int booster : {1, 3}) {
        shift.Tap("booster-" + std::to_string(booster));
        shift.Advance(0.2s);
        EXPECT_EQ(GetBooster(3 + booster).Held(), held - 1);
        GetBooster(3 + booster).Held() = 0;
    }
    PlayAgain();
    ASSERT_TRUE(shift.AdvanceUntil([] { return !GameSetting.isStartGame; }, 10s));
    ASSERT_TRUE(shift.AdvanceUntil([] { return GameSetting.isStartGame; }, 30s));
    shift.Advance(1s);
    EXPECT_FALSE(shift.IsShown("booster-info")) << "no booster is offered for sale unless the player asks";
    EXPECT_GT(Try(shift).cookSeconds, 2);
}

TEST(Boosters, PatienceIsRefilledForAllWaitingGuestsBeforeAnyOfThemLeaves) {
    Shift shift(5, 1, UnlockBoosters);
    std::vector<Ref<HeartTimeLest>> waiting;
    ASSERT_TRUE(shift.AdvanceUntil(
        [&] {
            waiting.clear();
            for (auto& guest : GameSetting.LstCustomerCreate)
                if (guest->isOrder) waiting.push_back(guest->StatusObj->TimeLest);
            return waiting.size() >= 2;
        },
        30s));
    for (auto& patience : waiting) patience->timeTemp = 0.5f;
    GetBooster(5).Held() = 1;
    auto tapBooster = [&](bool somebodyWaits) {
        for (auto& guest : GameSetting.LstCustomerCreate)
            if (guest->StatusObj && std::ranges::count(waiting, guest->StatusObj->TimeLest))
                guest->isOrder = somebodyWaits;
        shift.Tap("booster-2");
        shift.Advance(0.1s);
    };
    tapBooster(false);
    EXPECT_EQ(GetBooster(5).Held(), 1) << "no booster is spent while no guest waits";
    tapBooster(true);
    EXPECT_EQ(GetBooster(5).Held(), 0);
    tapBooster(true);
    EXPECT_FALSE(shift.IsShown("booster-info")) << "the second of two quick taps should buy nothing";
    shift.Advance(3s);
    for (auto& patience : waiting) EXPECT_TRUE(patience && patience->timeTemp > patience->times - 3);
}
