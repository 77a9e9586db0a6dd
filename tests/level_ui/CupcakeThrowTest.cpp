// A cupcake flies to the guest who would leave first. Whatever happens on the way, exactly one is spent.
#include "kitchen/Hands.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/HeartTimeLest.h"
#include "level/StatusObject.h"
#include "platform/storage/KeyValueStore.h"
#include "state/Cupcakes.h"
#include "support/FollowTutorial.h"
#include "support/KitchenShift.h"
#include "support/SaveScreenshot.h"
#include "tutorials/TutorialHC.h"

namespace {
// A kitchen of the third restaurant with enough waiting guests.
struct WaitingGuests : KitchenShift {
    explicit WaitingGuests(size_t count, int held = 3) : KitchenShift(3, 45, 1) {
        Cupcakes::Add(held - Cupcakes::Held());
        Advance(0.1s);
        EXPECT_TRUE(AdvanceUntil([&] { return Guests().size() >= count; }, 60s));
    }
    static std::vector<CustomerObject*> Guests() {
        std::vector<CustomerObject*> waiting;
        for (auto& guest : GameSetting.LstCustomerCreate)
            if (guest->isOrder && !guest->isServe && !guest->cusfollow) waiting.push_back(guest.Get());
        return waiting;
    }
    static float& Patience(CustomerObject* guest) { return guest->StatusObj->TimeLest->timeTemp; }
    static float FullPatience(CustomerObject* guest) { return guest->StatusObj->TimeLest->times; }
};
}  // namespace

TEST(CupcakeThrow, GoesToTheGuestWhoWouldLeaveFirst) {
    WaitingGuests shift(3);
    auto guests = WaitingGuests::Guests();
    WaitingGuests::Patience(guests[0]) = 12;
    WaitingGuests::Patience(guests[1]) = WaitingGuests::Patience(guests[2]) = 5;
    SaveScreenshot("impatient");
    for (int tap = 0; tap < 3; ++tap) shift.Tap("cupcake");
    EXPECT_EQ(Cupcakes::Held(), 2) << "only one cupcake flies at a time";
    shift.Advance(0.3s);
    SaveScreenshot("flies");
    shift.Advance(0.7s);
    SaveScreenshot("landed");
    shift.Advance(1s);
    SaveScreenshot("patient");
    EXPECT_GT(WaitingGuests::Patience(guests[1]), WaitingGuests::FullPatience(guests[1]) - 2);
    EXPECT_LT(WaitingGuests::Patience(guests[0]), 12);
    EXPECT_LT(WaitingGuests::Patience(guests[2]), 5);
    EXPECT_FALSE(guests[1]->isAngry);
}

TEST(CupcakeThrow, HarmsNothingIfTheGuestIsServedMeanwhile) {
    WaitingGuests shift(1);
    CustomerObject* guest = WaitingGuests::Guests()[0];
    shift.Tap("cupcake");
    shift.Advance(0.2s);
    while (!guest->isServe) {
        Hands full{{guest->ProductID.front()}};
        guest->TakeDishes(full);
    }
    shift.Advance(3s);
    EXPECT_TRUE(shift.AdvanceUntil([] { return !WaitingGuests::Guests().empty(); }, 60s));
    shift.Tap("cupcake");
    EXPECT_EQ(Cupcakes::Held(), 1) << "the next cupcake can be thrown";
}

TEST(CupcakeThrow, HarmsNothingIfTheLevelIsLostMeanwhile) {
    WaitingGuests shift(1);
    shift.Tap("cupcake");
    GameManage::Instance()->TestButton(2);
    shift.Advance(4s);
    EXPECT_EQ(Cupcakes::Held(), 2);
}

TEST(CupcakeThrow, IsTaughtEvenWithoutACupcake) {
    Playthrough play({.restaurant = 2, .level = 22, .before = [] {
                          Equip(2, 22, 1);
                          Storage().DeleteKey("Tutorial122");
                      }});
    ASSERT_TRUE(play.AdvanceUntil([] { return bool{TutorialHC::Instance()}; }, 20s));
    EXPECT_EQ(FollowTutorial(play), (std::vector{19, 20}));
    EXPECT_TRUE(Storage().HasKey("Tutorial122"));
    EXPECT_EQ(Cupcakes::Held(), 0);
    play.Advance(2s);
    SaveScreenshot("taught");
    auto guests = WaitingGuests::Guests();
    ASSERT_FALSE(guests.empty());
    EXPECT_FALSE(guests[0]->isAngry);
}

TEST(CupcakeThrow, NeedsACupcake) {
    WaitingGuests shift(1, 0);
    float left = WaitingGuests::Patience(WaitingGuests::Guests()[0]);
    shift.Tap("cupcake");
    shift.Advance(2s);
    EXPECT_LT(WaitingGuests::Patience(WaitingGuests::Guests()[0]), left);
    EXPECT_EQ(Cupcakes::Held(), 0);
}
