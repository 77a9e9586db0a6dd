// What opens by itself when the player is back on the map: the daily gift, a lesson, an offer. At most one at a time, the
// first of the table that is due. A screen the game does not have (yet) is never due.
#pragma once
#include <functional>
#include <string_view>

#include "platform/base/Calendar.h"

struct MapVisit {
    int world = 1, newest = 1;
    DateTime now, lastGift;  // lastGift.seconds 0: never taken
    bool online = true;
    int offers = 0;  // "OpenOffer": from 2 on the starter pack is offered instead of the small ones

    int cupcakesFrom = 0, resortFrom = 0;                                  // levels
    bool knowsCupcakes = false, knowsResort = false, knowsReplay = false;  // the lesson was there

    int wins = 0, winsForGuest = 0;  // since a guest came with a gift; 0: none ever comes
    int losses = 0;
    bool wasHelped = false;  // at this number of losses
    int piggy = 0, piggyLeast = 0, piggyMost = 0;
    bool sawPiggyLeast = false, sawPiggyMost = false;

    static MapVisit Current();
};

struct DueScreen {
    std::string_view screen;
    bool (*isDue)(const MapVisit&);
    void (*note)() = nullptr;                  // that it was shown
    bool (*waits)(const MapVisit&) = nullptr;  // due, but not yet: until then nothing after it in the table opens either
};

const DueScreen* FindDueScreen(const MapVisit& visit, const std::function<bool(std::string_view)>& exists);
