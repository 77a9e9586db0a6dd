#include <gtest/gtest.h>

#include <array>
#include <cmath>
#include <string>

#include "app/Boosters.h"
#include "meta/SpinWheel.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/Text.h"
#include "shop/GroupRewardIAP.h"
#include "state/Common.h"
#include "state/FreeSpin.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "support/QuietMap.h"

namespace {
// Holdings() adds up everything that the wheel can give, so that one comparison is enough. A coin or a minute of
// unlimited hearts counts as 1, a gem as GemUnit and a booster as BoosterUnit.
constexpr int GemUnit = 10'000, BoosterUnit = 1'000'000;
constexpr int BoostersOnWheel[]{1, 3, 4, 6};  // their numbers in BoosterTable.h

struct Wheel : QuietMap {
    static int Holdings() {
        int total =
            GameConstan.GetCoin() + GemUnit * GameConstan.GetGem() + Storage().GetInt("TimeImmortalHeart");
        for (int booster : BoostersOnWheel) total += BoosterUnit * GameData.BoosterCount(booster);
        return total;
    }
    // The slot whose text is nearest to the pointer.
    int SlotAtPointer() {
        Vec2 pointer = play.Find("wheel-pointer")->CanvasPosition();
        auto distance = [&](int slot) {
            return (play.Find("slot-" + std::to_string(slot) + "-text")->CanvasPosition() - pointer).Length();
        };
        int nearest = 0;
        for (int slot = 1; slot < 8; ++slot)
            if (distance(slot) < distance(nearest)) nearest = slot;
        return nearest;
    }
    // The wheel gives boosters 1 and 3 only after a tutorial has introduced them.
    void IntroduceBoosters() {
        for (int booster : {1, 3}) Storage().SetString(GetBooster(booster).introducedKey, "ok");
    }
};
constexpr int Draws = 10'000;
}  // namespace

TEST_F(Wheel, KeepsTheOddsThatItShowsAndGivesNoLockedBoosters) {
    OpenQuietMap();
    for (bool knowsBoosters : {false, true}) {
        for (int booster : {1, 3}) Storage().DeleteKey(GetBooster(booster).introducedKey);
        if (knowsBoosters) IntroduceBoosters();
        UIPopup& wheel = OpenScreen("spin-wheel");
        std::array<int, 8> drawn{};
        for (int i = 0; i < Draws; ++i) ++drawn[static_cast<size_t>(SpinWheel::PickSlot())];
        // SpinPack[1] is the chance of slot 0 in percent, and so on. Slots 3 and 4 give boosters 1 and 3. The other
        // slots share the chance of a locked booster.
        int total = knowsBoosters ? 100 : 100 - Common.SpinPack[4] - Common.SpinPack[5];
        for (int slot = 0; slot < 8; ++slot) {
            bool isLocked = !knowsBoosters && (slot == 3 || slot == 4);
            double expected = isLocked ? 0 : static_cast<double>(Draws) * Common.SpinPack[slot + 1] / total;
            const double tolerance = 5 * std::sqrt(expected);  // five standard deviations
            EXPECT_NEAR(drawn[static_cast<size_t>(slot)], expected, tolerance) << "slot " << slot;
            const auto* shownChance = play.Find<Text>("slot-" + std::to_string(slot) + "-chance");
            EXPECT_NEAR(std::stoi(shownChance->PlainText()), 100 * expected / Draws, 0.5) << "slot " << slot;
        }
        for (const char* lock : {"slot-3-lock", "slot-4-lock"}) EXPECT_EQ(play.IsShown(lock), !knowsBoosters);
        wheel.HidePopup();
        play.Advance(1s);
    }
}

TEST_F(Wheel, TapsBesideTheRoundWheelMissIt) {
    OpenQuietMap();
    OpenScreen("spin-wheel");
    const Node& rim = *play.Find("wheel-rim");
    const Rect square = rim.Bounds();
    // Near a corner of the square around the wheel
    play.Tap(rim.ToCanvas() * (square.origin + square.size * 0.05f));
    play.Advance(1s);
    EXPECT_TRUE(IsSpinFree());
    EXPECT_EQ(TopPopupName(), "") << "a tap outside the popup should close it";
}

TEST_F(Wheel, StopsAtTheRewardThatARestartWouldGrant) {
    IntroduceBoosters();
    GameConstan.SetCoin(5000);
    OpenQuietMap();
    OpenScreen("spin-wheel");
    for (int spin = 0; spin < 10; ++spin) {
        SCOPED_TRACE(spin);
        // Ends unlimited hearts from an earlier spin. Otherwise, winning them again might not change Holdings().
        Storage().DeleteKey("ImmortalHeart");
        Storage().DeleteKey("TimeImmortalHeart");
        const int before = Holdings(), price = IsSpinFree() ? 0 : Common.SpinWheelCoins;
        EXPECT_EQ(price == 0, spin == 0) << "only the first spin of the day should be free";
        EXPECT_EQ(play.Find<Text>("text-BtnSpin")->PlainText(), price ? std::to_string(price) : "Spin");
        play.Tap("wheel-rim");
        const bool isSpinning = !play.Find<Button>("button-spin")->interactable;
        EXPECT_EQ(isSpinning, price == 0) << "a tap on the wheel should spin it only if that is free";
        EXPECT_EQ(Holdings(), before);
        play.Tap("button-spin");
        play.Tap("button-spin");  // must not charge the price again
        float startRotation = play.Find("wheel")->rotation;
        play.Tap(play.Find("spin-wheel/wallet-coins")->CanvasPosition());  // must not open the shop now
        play.Advance(2s);
        EXPECT_EQ(TopPopupName(), "spin-wheel") << "no other screen should open before the reward";
        EXPECT_EQ(play.Find("button-spin")->scale.x, 1)
            << "a disabled button should not move to attract taps";
        EXPECT_EQ(Holdings(), before - price)
            << "the price should be charged once, and the reward should not have arrived yet";
        const int afterRestart = ValueIfKilledNow(&Wheel::Holdings);
        EXPECT_GT(afterRestart, before - price);
        EXPECT_FALSE(play.IsShown("spin-wheel/button-close"));
        play.Advance(2.2s);  // the wheel has stopped, and the reward opens in a moment
        EXPECT_EQ(play.Find("wheel-pointer")->rotation, 0) << "the pointer should rest between two ticks";
        play.Advance(1.8s);
        EXPECT_GT(std::abs(play.Find("wheel")->rotation - startRotation), 5 * 360);
        ASSERT_EQ(TopPopupName(), "reward");
        const int slot = SlotAtPointer();
        play.Advance(2s);
        if (spin % 2) TheInput().Press(Input::Key::Back);
        else play.Tap("button-collect");
        play.Advance(5s);
        EXPECT_EQ(Holdings(), afterRestart) << "the reward should be the same as after a restart";
        int count = std::stoi(play.Find<Text>("slot-" + std::to_string(slot) + "-text")->PlainText());
        // Slots 0 and 1 give gems, slot 2 coins, slot 7 minutes of unlimited hearts, and the others boosters.
        int unit = slot < 2 ? GemUnit : slot == 2 || slot == 7 ? 1 : BoosterUnit;
        EXPECT_EQ(afterRestart - (before - price), count * unit) << "slot " << slot;
        EXPECT_TRUE(play.IsShown("spin-wheel/button-close"));
    }
}

TEST_F(Wheel, ATapThatBeganDuringTheSpinDoesNotPayForAnother) {
    GameConstan.AddCoin(1000, /*refresh=*/false);
    OpenQuietMap();
    OpenScreen("spin-wheel");
    play.Tap("button-spin");  // free
    play.Advance(1s);
    const Vec2 button = play.Find("button-spin")->CanvasPosition();
    TheInput().Down(button);
    ASSERT_TRUE(play.AdvanceUntil([] { return TopPopupName() == "reward"; }, 10s));
    const int coins = GameConstan.GetCoin();
    TheInput().Up(button);
    play.Advance(0.1s);
    EXPECT_EQ(GameConstan.GetCoin(), coins);
}

TEST_F(Wheel, UncollectedRewardsArriveAtTheNextStart) {
    IntroduceBoosters();
    OpenQuietMap();
    OpenScreen("spin-wheel");
    const int before = Holdings();
    play.Tap("button-spin");
    play.Advance(1s);
    TheStage().Close();
    EXPECT_EQ(Holdings(), before) << "the reward should not be granted before the next start";
    GroupRewardIAP::AddGranted(PendingRewards::GrantAll());  // as the game does when it starts
    const int after = Holdings();
    EXPECT_GT(after, before);
    OpenQuietMap();
    ASSERT_TRUE(GroupRewardIAP::HasQueuedRewards());
    GroupRewardIAP::Open();
    play.Advance(3s);
    EXPECT_EQ(play.Find<Text>("purchase-reward/title")->PlainText(), Translate("RewardTitle"))
        << "the title should not mention a purchase";
    play.Tap("purchase-reward/button-collect");
    play.Advance(5s);
    EXPECT_EQ(Holdings(), after) << "the reward should be granted only once";
}

TEST_F(Wheel, TheSpinIsFreeAgainTheNextDay) {
    EXPECT_TRUE(IsSpinFree());
    MarkFreeSpinUsed();
    EXPECT_FALSE(IsSpinFree());
    OpenQuietMap();
    OpenScreen("spin-wheel");
    EXPECT_EQ(play.Find<Text>("spin-text")->PlainText(), Translate("Spin1"));
    GameConstan.SetGem(100);
    play.Tap("button-spin");  // there are no coins, so the player is asked to pay gems
    play.Advance(1s);
    play.now = play.now + 12 * 3600;  // from noon to midnight
    EXPECT_TRUE(IsSpinFree());
    play.Advance(1s);
    EXPECT_EQ(play.Find<Text>("spin-text")->PlainText(), Translate("Spin2"))
        << "the open wheel should offer it";
    play.Tap("coins-short/button-pay");
    EXPECT_LT(GameConstan.GetGem(), 100);
    EXPECT_TRUE(IsSpinFree()) << "a spin that was paid for should leave the free one of the new day";
}
