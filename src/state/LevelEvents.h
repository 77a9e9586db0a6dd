// What happens in a running level. Whoever makes it happen tells it once and knows nobody who hears it: the chef, the
// doors, the top bar, lessons and hints.
//
//     Tell(LevelEvent::FoodBurnt, {.detail = kind});
//     Hear(LevelEvent::GuestPaid, *this, [](const LevelNews& news) { FlyCoins(*news.guest, news.detail); });
//
// All have heard it when Tell returns. Who hears ends with its owner.
#pragma once
#include <functional>

#include "platform/base/Ref.h"

class CustomerObject;
class ItemClick;

enum class LevelEvent {
    LevelBegins,
    PlaceTapped,      // place
    StationUsed,      // place: the chef has been there, and not in vain
    FoodCooked,       // detail: kind of clock; burns
    FoodBurnt,        // detail: the same
    BurntThrownAway,  // by a double tap
    GuestAtEntrance,  // guest
    GuestAtBar,       // guest; detail: which place, from 0
    GuestAtSeat,      // the same
    DishServed,       // guest
    PatienceRefilled,
    GuestLiked,    // guest
    GuestPaid,     // guest; detail: coins
    RuleBroken,    // that of the level
    ShiftIsOver,   // nobody comes any more and all have paid; what is still to be counted is counted now
    GuestsMissing  // all are gone and the goal is not reached
};

struct LevelNews {
    int detail = 0;
    bool burns = false;  // it lies in a pan: somebody should come in time
    CustomerObject* guest = nullptr;
    ItemClick* place = nullptr;
};

void Tell(LevelEvent event, const LevelNews& news = {});
void Hear(LevelEvent event, Removable& owner, std::function<void(const LevelNews&)> handler);
