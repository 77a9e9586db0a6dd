// Events of a running level. The chef, the doors, the top bar, tutorials and hints react to them.
//
//     Emit(LevelEvent::DishServed, {.guest = this});
//     Subscribe(LevelEvent::GuestPaid, *this, [](const LevelEventData& data) { FlyCoins(*data.guest); });
//
// All handlers have run when Emit returns. An owner can have one handler per event, which is removed when the owner
// is destroyed.
#pragma once
#include <functional>

#include "platform/base/Ref.h"

class CustomerObject;
class ItemClick;

// The comments also name the fields of LevelEventData that an event sets.
enum class LevelEvent {
    LevelStarted,
    PlaceTapped,       // place that the player tapped
    PlaceUsed,         // place where the chef has just done something
    FoodCooked,        // detail: ClockManage::eventKind, the kind of pan or machine; canBurn
    FoodBurnt,         // detail: ClockManage::eventKind
    FoodThrownAway,    // by a double tap on burnt food or on a board; not when the chef uses the bin
    GuestAtEntrance,   // guest
    GuestAtBar,        // guest; detail: 0 or 1, the place at the bar
    GuestAtTable,      // guest; detail: Seat::exitRoute
    DishServed,        // guest
    PatienceRefilled,  // a dish has restored some of a guest's patience
    GuestGaveLike,     // guest
    GuestPaid,         // guest; detail: coins
    RuleBroken,        // the level's rule, see LevelRules.h
    ShiftEnded,        // the time is up, or no guest is left to serve; a running combo ends now
    OutOfGuests        // no guest is left to serve, but the goal isn't reached; not in timed levels
};

struct LevelEventData {
    int detail = 0;
    bool canBurn = false;  // false for pots and machines, whose food never burns
    CustomerObject* guest = nullptr;
    ItemClick* place = nullptr;
};

void Emit(LevelEvent event, const LevelEventData& data = {});
void Subscribe(LevelEvent event, Removable& owner, std::function<void(const LevelEventData&)> handler);
