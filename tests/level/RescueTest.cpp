// A rescued level goes on: whatever the player paid for must not become worthless at once.
#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/HeartTimeLest.h"
#include "level/StatusObject.h"
#include "level/UIGamePlayHandle.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/Text.h"
#include "popups/UIPopup.h"
#include "state/GameData.h"
#include "state/LevelRules.h"
#include "support/SaveScreenshot.h"
#include "support/Shift.h"

namespace {
constexpr int NothingInTheBin = 1, NobodyLeaves = 3;

void GiveUpAfter(CustomerObject& guest, float seconds) { guest.StatusObj->TimeLest->timeTemp = seconds; }

struct StrictShift : Shift {
    explicit StrictShift(int level) : Shift(level, 1, [] { Storage().SetInt("TutorialLike", 1); }) {
        GameSetting.Condition_Level = NobodyLeaves;
        GameSetting.GOAL = 1000;
    }
    std::vector<Ref<CustomerObject>> WaitForGuests(size_t number) {
        std::vector<Ref<CustomerObject>> all;
        EXPECT_TRUE(AdvanceUntil(
            [&] {
                all.clear();
                for (auto& guest : GameSetting.LstCustomerCreate)
                    if (guest && guest->isOrder) all.push_back(guest), GiveUpAfter(*guest, 30);
                return all.size() >= number;
            },
            60s));
        return all;
    }
    void UseBooster() {
        ASSERT_TRUE(AdvanceUntil([this] { return IsShown("button-use"); }, 30s));
        Advance(2s);
        Tap("button-use");
    }
};
}

TEST(Rescue, ASecondChanceForgivesGuestsStillOnTheirWayOut) {
    StrictShift shift(7);
    Storage().SetString("TYPE_USE_BURGER", "DELTA_CUSTOMER_PATIENCE_BURGER");
    Storage().SetInt("DELTA_CUSTOMER_PATIENCE_BURGER", 30);
    auto waiting = shift.WaitForGuests(3);
    GiveUpAfter(*waiting[0], 0.5f), GiveUpAfter(*waiting[1], 1.5f), GiveUpAfter(*waiting[2], 15);
    shift.UseBooster();
    EXPECT_FALSE(shift.AdvanceUntil(&RuleBroken, 10s));
    EXPECT_TRUE(GameSetting.isUsedChanceBoost);
    auto& patience = *waiting[2]->StatusObj->TimeLest;
    EXPECT_GT(patience.timeTemp, patience.times - 12) << "the guest who stayed should be patient again";
}

TEST(Rescue, MoreTimeForgivesAGuestWhoGaveUpAroundClosingTime) {
    for (bool hasGone : {false, true}) {  // otherwise the guest is still on the way out
        StrictShift shift(9);
        auto waiting = shift.WaitForGuests(1);
        GameSetting.CUS_NUM = 1;
        if (hasGone) GiveUpAfter(*waiting[0], 0.05f);
        ASSERT_TRUE(shift.AdvanceUntil([] { return GameSetting.isNeedTimer; }, 3s));
        if (!hasGone) waiting[0]->ExitTimeLest();
        shift.UseBooster();
        EXPECT_FALSE(shift.AdvanceUntil(&RuleBroken, 8s));
        EXPECT_GT(GameSetting.CUS_NUM, 15);
    }
}

// The player never stares at an empty room, and whoever owns both boosters can use both.
TEST(Rescue, WhenTheLastGuestGivesUpASecondChanceComesBeforeMoreGuests) {
    constexpr int NoRule = 0;
    for (auto [rule, popup, timeout] :
         {std::tuple{NobodyLeaves, "second-chance", 20s}, {NoRule, "more-customers", 2s}}) {
        StrictShift shift(8);
        GameSetting.Condition_Level = rule;
        auto lastGuest = shift.WaitForGuests(1).front();
        GameManage::Instance()->CusNum_Level = GameManage::Instance()->GuestsOutside = 0;
        for (auto& guest : std::exchange(GameSetting.LstCustomerCreate, {lastGuest}))
            if (guest != lastGuest) guest->node().Remove();
        GiveUpAfter(*lastGuest, 0.2f);
        ASSERT_TRUE(shift.AdvanceUntil([] { return TopPopup() != nullptr; }, timeout)) << popup;
        EXPECT_EQ(TopPopup()->node().name, popup);
        if (rule == NoRule) continue;
        shift.UseBooster();
        EXPECT_TRUE(shift.AdvanceUntil([&] { return shift.IsShown("more-customers"); }, 5s));
    }
}

TEST(Rescue, ThePlayerIsWarnedWhenOneBoosterIsNotEnough) {
    constexpr int Likes = 3;
    for (auto [goal, missing, warning] : {std::tuple{Likes, 1, ""},
                                          {Likes, 3, "One helper may not be enough."},
                                          {Likes, 4, "You need at least 2 helpers."},
                                          {Likes, 7, "You need at least 3 helpers."}}) {
        Shift shift(8);
        GameSetting.Type_Level = goal;
        GameSetting.GOAL = 8;
        GameSetting.*Goal()->count = 8 - missing;
        GameSetting.LstCusID.assign(10, 1);
        UIGamePlayHandle::Instance()->ShowNeedCus();
        ASSERT_TRUE(shift.AdvanceUntil([&] { return shift.IsShown("missing"); }, 3s));
        shift.Advance(0.5s);
        SaveScreenshot("doubt");
        EXPECT_EQ(shift.IsShown("doubt") ? shift.Find<Text>("doubt")->VisibleText() : "", warning) << missing;
    }
}

TEST(Rescue, MoreGuestsComeWithFreshPansWhereTheBinIsForbidden) {
    StrictShift shift(8);
    GameSetting.Condition_Level = NothingInTheBin;
    shift.Tap("box-dough");
    auto* pan = shift.Find<ClockManage>("fryer-1/clock");
    ASSERT_TRUE(shift.AdvanceUntil([&] { return pan->IsBurnt(); }, 60s));
    UIGamePlayHandle::Instance()->ShowNeedCus();
    shift.UseBooster();
    shift.Advance(2s);
    EXPECT_FALSE(pan->IsBurnt());
}

TEST(Rescue, TheSecondOfTwoQuickTapsThrowsNothingAway) {
    StrictShift shift(8);
    auto& hands = CharacterObject::Instance()->hands;
    hands.dish = {1};
    const Vec2 bin = shift.Find("trash-bin")->CanvasPosition();
    UIGamePlayHandle::Instance()->ShowNeedCus();
    shift.UseBooster();
    for (int tap = 0; tap < 2; ++tap) shift.Advance(0.2s), shift.Tap(bin);
    shift.Advance(3s);
    EXPECT_EQ(hands.Held(), 1);
    shift.Tap(bin);
    shift.Advance(3s);
    EXPECT_EQ(hands.Held(), 0);
}

TEST(Rescue, ABackKeyMeantAsAPauseDoesNotGiveUpTheLevel) {
    Shift shift(8);
    UIGamePlayHandle::Instance()->ShowNeedCus();
    shift.Advance(1.5s);
    TheInput().Press(Input::Key::Back);
    shift.Advance(2s);
    EXPECT_TRUE(shift.IsShown("more-customers"));
    TheInput().Press(Input::Key::Back);
    EXPECT_TRUE(shift.AdvanceUntil([&] { return shift.IsShown("lose"); }, 3s));
}
