// Events of a running level. The code that causes an event reports it once and knows none of its listeners: the chef,
// the doors, the top bar, tutorials and hints.
//
//     Emit(LevelEvent::FoodBurnt, {.detail = kind});
//     Subscribe(LevelEvent::GuestPaid, *this, [](const LevelEventData& data) { FlyCoins(*data.guest, data.detail); });
//
// All listeners have run when Emit returns. A listener is removed with its owner.
#pragma once
#include <functional>

#include "platform/base/Ref.h"

class CustomerObject;
class ItemClick;

enum class LevelEvent {
    LevelBegins,
    PlaceTapped,      // place
    StationUsed,      // place: the chef has used it successfully
    FoodCooked,       // detail: kind of clock; burns
    FoodBurnt,        // detail: the same
    BurntThrownAway,  // by a double tap
    GuestAtEntrance,  // guest
    GuestAtBar,       // guest; detail: number of the place, from 0
    GuestAtSeat,      // the same
    DishServed,       // guest
    PatienceRefilled,
    GuestLiked,    // guest
    GuestPaid,     // guest; detail: coins
    RuleBroken,    // the rule of this level
    ShiftIsOver,   // no more guests come and all have paid; listeners finish their counts now
    GuestsMissing  // all guests have left and the goal isn't reached
};

struct LevelEventData {
    int detail = 0;
    bool burns = false;  // in a pan, so it burns if it isn't taken in time
    CustomerObject* guest = nullptr;
    ItemClick* place = nullptr;
};

void Emit(LevelEvent event, const LevelEventData& data = {});
void Subscribe(LevelEvent event, Removable& owner, std::function<void(const LevelEventData&)> handler);
