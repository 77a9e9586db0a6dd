// Offers that save a level which is about to be lost: a second chance, more time or more guests. The level must
// not be lost right after the player has used one.
#include <gtest/gtest.h>

#include <tuple>
#include <utility>
#include <vector>

#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "kitchen/Hands.h"
#include "kitchen/ItemClick.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/HeartTimeLest.h"
#include "level/LevelState.h"
#include "level/StatusObject.h"
#include "level/UIGamePlayHandle.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/Text.h"
#include "popups/UIPopup.h"
#include "state/LevelRules.h"
#include "support/DonutLevel.h"
#include "support/SaveScreenshot.h"

namespace {
void SetPatience(CustomerObject& guest, float seconds) { guest.StatusObj->TimeLest->timeTemp = seconds; }
void OfferMoreGuests() { UIGamePlayHandle::Instance()->ShowNeedCus(); }

// A level with the rule that no guest may leave unserved. Some tests change the rule.
struct StrictShift : DonutLevel {
    explicit StrictShift(int level)
        : DonutLevel(level, 1, [] { Storage().SetInt("TutorialLike", 1); }) {  // skips the tutorial of level 7
        GameSetting.Condition_Level = NoGuestLeavesRule;
        GameSetting.GOAL = 1000;  // out of reach
    }
    // Returns the guests who have ordered, as soon as there are enough. Until then, they stay patient.
    std::vector<Ref<CustomerObject>> WaitForGuests(size_t number) {
        std::vector<Ref<CustomerObject>> waiting;
        EXPECT_TRUE(AdvanceUntil(
            [&] {
                waiting.clear();
                for (auto& guest : GameSetting.LstCustomerCreate)
                    if (guest && guest->isOrder) {
                        waiting.push_back(guest);
                        SetPatience(*guest, 30);
                    }
                return waiting.size() >= number;
            },
            60s));
        return waiting;
    }
    void UseOfferedBooster() {
        ASSERT_TRUE(AdvanceUntil([this] { return IsShown("button-use"); }, 30s));
        Advance(2s);
        Tap("button-use");
    }
};
}

TEST(Rescue, ASecondChanceForgivesGuestsWhoAreLeaving) {
    StrictShift shift(7);
    // The chef's outfit makes guests more patient. The second chance must restore that extra patience, too.
    Storage().SetString("TYPE_USE_BURGER", "DELTA_CUSTOMER_PATIENCE_BURGER");
    Storage().SetInt("DELTA_CUSTOMER_PATIENCE_BURGER", 30);
    auto waiting = shift.WaitForGuests(3);
    SetPatience(*waiting[0], 0.5f);
    SetPatience(*waiting[1], 1.5f);
    SetPatience(*waiting[2], 15);
    shift.UseOfferedBooster();
    EXPECT_FALSE(shift.AdvanceUntil(&IsRuleBroken, 10s));
    EXPECT_TRUE(GameSetting.isUsedChanceBoost);
    auto& patience = *waiting[2]->StatusObj->TimeLest;
    EXPECT_GT(patience.times, GameSetting.TIME_CUS) << "the outfit should make guests more patient, not less";
    EXPECT_GT(patience.timeTemp, patience.times - 12)  // 10 s have passed since
        << "the second chance should restore the full patience of the guest who stayed";
}

TEST(Rescue, MoreTimeForgivesGuestsWhoGaveUpAtTheEnd) {
    for (bool givesUpBeforeTheEnd : {false, true}) {  // otherwise just after the end
        StrictShift shift(9);                         // a timed level
        auto waiting = shift.WaitForGuests(1);
        GameSetting.SecondsLeft() = 1;
        if (givesUpBeforeTheEnd) SetPatience(*waiting[0], 0.05f);
        ASSERT_TRUE(shift.AdvanceUntil([] { return GameSetting.isNeedTimer; }, 3s));  // the time is up
        if (!givesUpBeforeTheEnd) waiting[0]->ExitTimeLest();                         // gives up
        shift.UseOfferedBooster();
        EXPECT_FALSE(shift.AdvanceUntil(&IsRuleBroken, 8s));
        EXPECT_GT(GameSetting.SecondsLeft(), 15) << "the player should get more time";
    }
}

// If the last guest gives up, the level may need both boosters: a second chance because the guest left, then more
// guests to reach the goal.
TEST(Rescue, ASecondChanceIsOfferedBeforeMoreGuests) {
    for (auto [rule, popup, timeout] :
         {std::tuple{NoGuestLeavesRule, "second-chance", 20s}, {NoRule, "more-customers", 2s}}) {
        StrictShift shift(8);
        GameSetting.Condition_Level = rule;
        auto lastGuest = shift.WaitForGuests(1).front();
        GameManage::Instance()->CusNum_Level = GameManage::Instance()->GuestsOutside = 0;  // nobody else will come
        for (auto& guest : std::exchange(GameSetting.LstCustomerCreate, {lastGuest}))
            if (guest != lastGuest) guest->node().Remove();
        SetPatience(*lastGuest, 0.2f);
        ASSERT_TRUE(shift.AdvanceUntil([] { return TopPopup() != nullptr; }, timeout)) << popup;
        EXPECT_EQ(TopPopup()->node().name, popup);
        EXPECT_TRUE(shift.IsShown("doubt")) << "the player should know that one booster won't be enough";
        if (rule == NoRule) continue;
        shift.UseOfferedBooster();
        EXPECT_TRUE(shift.AdvanceUntil([&] { return shift.IsShown("more-customers"); }, 5s));
    }
}

TEST(Rescue, ASecondChanceInTheLastSecondsComesWithAWarning) {
    for (int secondsLeft : {3, 30}) {
        StrictShift shift(9);  // a timed level
        GameSetting.SecondsLeft() = secondsLeft;
        GameSetting.isHungry = true;  // a guest has left
        ASSERT_TRUE(shift.AdvanceUntil([&] { return shift.IsShown("button-use"); }, 10s));
        EXPECT_EQ(shift.IsShown("doubt"), secondsLeft == 3)
            << "the player should know that more time is needed, too";
        EXPECT_EQ(shift.Find<Text>("doubt")->PlainText(), "One helper may not be enough.")
            << "more guests can't help in a timed level";
    }
}

TEST(Rescue, ThePlayerIsWarnedIfOneBoosterIsNotEnough) {
    // Players read "helper" for a booster.
    for (auto [missingLikes, warning] : {std::pair{1, ""},
                                         {3, "One helper may not be enough."},
                                         {4, "You need at least 2 helpers."},
                                         {7, "You need at least 3 helpers."}}) {
        DonutLevel shift(8);
        GameSetting.Type_Level = LikeGoal;
        GameSetting.GOAL = 8;
        GameSetting.*Goal()->count = 8 - missingLikes;
        GameSetting.LstCusID.assign(10, 1);  // ten served guests; the warning depends on the likes per guest
        OfferMoreGuests();
        ASSERT_TRUE(shift.AdvanceUntil([&] { return shift.IsShown("missing"); }, 3s));
        shift.Advance(0.5s);
        SaveScreenshot("doubt");
        EXPECT_EQ(shift.IsShown("doubt") ? shift.Find<Text>("doubt")->PlainText() : "", warning)
            << missingLikes << " likes are missing";
    }
}

// A second chance makes burnt food fresh again. So does the booster for more guests if the bin is forbidden, because
// the food would block its pan.
TEST(Rescue, BurntFoodBecomesFresh) {
    for (int rule : {NoBurnRule, NoWasteRule}) {
        StrictShift shift(8);
        GameSetting.Condition_Level = rule;
        shift.Tap("box-dough");
        auto* pan = shift.Find<ClockManage>("fryer-1/clock");
        ASSERT_TRUE(shift.AdvanceUntil([&] { return pan->IsBurnt(); }, 60s));
        if (rule == NoWasteRule) OfferMoreGuests();
        ASSERT_TRUE(shift.AdvanceUntil([&] { return shift.IsShown("button-use"); }, 30s));
        EXPECT_TRUE(shift.IsShown("doubt")) << "the player should know that the goal is out of reach";
        shift.UseOfferedBooster();
        shift.Advance(2s);
        EXPECT_FALSE(pan->IsBurnt()) << "rule " << rule;
    }
}

// The player couldn't save it in time, and the level would be lost again.
TEST(Rescue, LeftoverFoodDoesNotBurnAtOnce) {
    StrictShift shift(8);
    GameSetting.Condition_Level = NoBurnRule;
    shift.Tap("box-dough");
    auto* pan = shift.Find<ClockManage>("fryer-1/clock");
    auto lastGuest = shift.WaitForGuests(1).front();
    ASSERT_TRUE(shift.AdvanceUntil([&] { return pan->time > pan->TimeCook + pan->TimeBurnt - 0.03f; }, 60s));
    GameManage::Instance()->CusNum_Level = 0;  // nobody else will come
    for (auto& guest : GameSetting.LstCustomerCreate) guest->isServe = guest != lastGuest;
    for (int dish : std::vector(lastGuest->ProductID)) {
        Hands hands{.dishes = {dish}};
        lastGuest->TakeDishes(hands);
    }
    EXPECT_FALSE(shift.AdvanceUntil(&IsRuleBroken, 1s)) << "nothing should burn while the last guests pay";
    OnPauseGame();
    OfferMoreGuests();
    shift.UseOfferedBooster();
    EXPECT_FALSE(shift.AdvanceUntil(&IsRuleBroken, 3s));
}

// When food was thrown away against the rule, a light falls on the bin. The level would be lost after the second
// chance if a tap there, before or after that, sent the chef to throw away more. The same goes for a tap just before
// the offer of more guests.
TEST(Rescue, ATapOnTheLitBinThrowsNothingAway) {
    for (bool isRuleBroken : {true, false}) {
        StrictShift shift(8);
        GameSetting.Condition_Level = NoWasteRule;
        auto& hands = CharacterObject::Instance()->hands;
        hands.dishes = {1};  // any dish
        for (const char* place : {"box-icing-pink", "trash-bin"}) shift.Tap(place);
        if (isRuleBroken) {
            shift.Find<ItemClick>("fryer-1")->ThrowAway();
            shift.Advance(1s);
            shift.Tap(shift.Find("trash-bin")->CanvasPosition());
        } else {
            OnPauseGame();
            OfferMoreGuests();
        }
        shift.UseOfferedBooster();
        shift.Advance(3s);
        EXPECT_EQ(hands.DishCount(), 1);
    }
}

// The offer's button covers the bin, so a double tap could hit the bin once the offer has closed.
TEST(Rescue, ASecondTapOnTheButtonThrowsNothingAway) {
    StrictShift shift(8);
    auto& hands = CharacterObject::Instance()->hands;
    hands.dishes = {1};  // any dish
    const Vec2 bin = shift.Find("trash-bin")->CanvasPosition();
    OfferMoreGuests();
    shift.UseOfferedBooster();
    for (int tap = 0; tap < 2; ++tap) {
        shift.Advance(0.2s);
        shift.Tap(bin);
    }
    shift.Advance(3s);
    EXPECT_EQ(hands.DishCount(), 1);
    shift.Tap(bin);
    shift.Advance(3s);
    EXPECT_EQ(hands.DishCount(), 0);
}

// A player who presses Back just after an offer has opened probably wants to pause the level.
TEST(Rescue, TheBackKeyDoesNotDeclineAnOfferThatJustOpened) {
    DonutLevel shift(8);
    OfferMoreGuests();
    shift.Advance(1.5s);
    TheInput().Press(Input::Key::Back);
    shift.Advance(2s);
    EXPECT_TRUE(shift.IsShown("more-customers"));
    OpenPopup("gems-short");  // the player can't afford the booster
    shift.Advance(1s);
    for (int press = 0; press < 2; ++press) {
        TheInput().Press(Input::Key::Back);
        shift.Advance(0.3s);
    }
    EXPECT_EQ(TopPopupName(), "more-customers");
    shift.Advance(3s);
    TheInput().Press(Input::Key::Back);
    EXPECT_TRUE(shift.AdvanceUntil([&] { return shift.IsShown("lose"); }, 3s));
}
