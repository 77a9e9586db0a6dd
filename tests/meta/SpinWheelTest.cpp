#include "meta/SpinWheel.h"

#include <array>
#include <cmath>

#include "app/Boosters.h"
#include "platform/text/Language.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/Text.h"
#include "shop/GroupRewardIAP.h"
#include "state/Common.h"
#include "state/FreeSpin.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "support/QuietMap.h"

namespace {
struct Wheel : QuietMap {
    static int Holdings() {  // everything the wheel can give, each kind in its own digits of one number
        int total =
            GameConstan.GetCoin() + 10'000 * GameConstan.GetGem() + Storage().GetInt("TimeImmortalHeart");
        for (int booster : {1, 3, 4, 6}) total += 1'000'000 * GameData.BoosterCount(booster);
        return total;
    }
    // The slot whose centre is nearest to the pointer.
    int SlotAtPointer() {
        Vec2 pointer = play.Find("wheel-pointer")->CanvasPosition();
        auto distance = [&](int slot) {
            Vec2 position = play.Find("slot-" + std::to_string(slot) + "-text")->CanvasPosition() - pointer;
            return std::hypot(position.x, position.y);
        };
        int nearest = 0;
        for (int slot = 1; slot < 8; ++slot)
            if (distance(slot) < distance(nearest)) nearest = slot;
        return nearest;
    }
    void UnveilBoosters() {
        for (int booster : {1, 3}) Storage().SetString(GetBooster(booster).unveiledKey, "ok");
    }
};
constexpr int Draws = 10'000;
}  // namespace

TEST_F(Wheel, KeepsItsOddsAndGivesNoLockedBoosters) {
    for (bool knowsBoosters : {false, true}) {
        if (knowsBoosters) UnveilBoosters();
        std::array<int, 8> drawn{};
        for (int i = 0; i < Draws; ++i) ++drawn[static_cast<size_t>(SpinWheel::PickSlot())];
        int total = knowsBoosters ? 100 : 100 - Common.SpinPack[4] - Common.SpinPack[5];
        for (int slot = 0; slot < 8; ++slot) {
            bool locked = !knowsBoosters && (slot == 3 || slot == 4);
            double expected = locked ? 0 : static_cast<double>(Draws) * Common.SpinPack[slot + 1] / total;
            EXPECT_NEAR(drawn[static_cast<size_t>(slot)], expected, 5 * std::sqrt(expected)) << slot;
        }
    }
}

TEST_F(Wheel, IsRoundForTapsToo) {
    OpenMap();
    OpenScreen("spin-wheel");
    const Node& rim = *play.Find("wheel-rim");
    const Rect square = rim.Bounds();
    play.Tap(rim.ToCanvas() * (square.origin + square.size * 0.05f));
    play.Advance(1s);
    EXPECT_TRUE(IsSpinFree());
    EXPECT_EQ(Popup(), "") << "a tap beside the screen closes it";
}

TEST_F(Wheel, StopsAtTheRewardAndLosesNothingIfTheGameIsKilled) {
    UnveilBoosters();
    GameConstan.SetCoin(5000);
    OpenMap();
    OpenScreen("spin-wheel");
    for (int spin = 0; spin < 10; ++spin) {
        SCOPED_TRACE(spin);
        // Otherwise endless hearts would only be extended.
        Storage().DeleteKey("ImmortalHeart"), Storage().DeleteKey("TimeImmortalHeart");
        const int before = Holdings(), price = IsSpinFree() ? 0 : Common.SpinWheelCoins;
        EXPECT_EQ(price == 0, spin == 0);
        play.Tap("wheel-rim");
        EXPECT_EQ(play.IsShown("spin-wheel/button-close"), price > 0)
            << "a tap on the wheel spins it only if that is free";
        EXPECT_EQ(Holdings(), before);
        play.Tap("button-spin");
        play.Tap("button-spin");
        float turned = play.Find("wheel")->rotation;
        play.Tap(play.Find("spin-wheel/wallet-coins")->CanvasPosition());
        play.Advance(2s);
        EXPECT_EQ(Popup(), "spin-wheel") << "no other screen opens before the prize";
        EXPECT_EQ(play.Find("button-spin")->scale.x, 1) << "a disabled button must not ask for a tap";
        EXPECT_EQ(Holdings(), before - price) << "the spin is paid once, and the reward hasn't arrived yet";
        const int afterKill = AfterKill(&Wheel::Holdings);
        EXPECT_GT(afterKill, before - price);
        EXPECT_FALSE(play.IsShown("spin-wheel/button-close"));
        play.Advance(4s);
        EXPECT_GT(std::abs(play.Find("wheel")->rotation - turned), 5 * 360);
        ASSERT_EQ(Popup(), "reward");
        const int slot = SlotAtPointer();
        play.Advance(2s);
        if (spin % 2) TheInput().Press(Input::Key::Back);
        else play.Tap("button-collect");
        play.Advance(5s);
        EXPECT_EQ(Holdings(), afterKill) << "the reward is the same as after a kill";
        int won = Common.SpinRewardPack[slot + 1];
        int unit = slot < 2 ? 10'000 : slot == 2 || slot == 7 ? 1 : 1'000'000;
        EXPECT_EQ(afterKill - (before - price), won * unit) << "slot " << slot;
        EXPECT_TRUE(play.IsShown("spin-wheel/button-close"));
    }
}

TEST_F(Wheel, ARewardWonAsTheGameClosesArrivesAtTheNextStart) {
    UnveilBoosters();
    OpenMap();
    OpenScreen("spin-wheel");
    const int before = Holdings();
    play.Tap("button-spin");
    play.Advance(1s);
    TheStage().Close();
    EXPECT_EQ(Holdings(), before) << "the player hasn't seen the reward yet";
    GroupRewardIAP::AddGranted(PendingRewards::GrantAll());
    const int after = Holdings();
    EXPECT_GT(after, before);
    OpenMap();
    ASSERT_TRUE(GroupRewardIAP::IsWaiting());
    GroupRewardIAP::Open();
    play.Advance(3s);
    EXPECT_EQ(play.Find<Text>("purchase-reward/title")->VisibleText(), Translate("RewardTitle"))
        << "the title must not speak of a purchase";
    play.Tap("purchase-reward/button-collect");
    play.Advance(5s);
    EXPECT_EQ(Holdings(), after) << "the reward is given only once";
}

TEST_F(Wheel, IsFreeAgainTheNextDayWithoutARestart) {
    EXPECT_TRUE(IsSpinFree());
    MarkFreeSpinUsed();
    EXPECT_FALSE(IsSpinFree());
    play.now = play.now + 12 * 3600;
    EXPECT_TRUE(IsSpinFree());
}
