// The screens that open by themselves when the player is back on the map. One table defines their order; a
// new feature adds a row.
#pragma once
#include <optional>
#include <set>
#include <span>
#include <string_view>

#include "platform/base/Calendar.h"

struct MapVisit {
    int world = 1, currentLevel = 1;
    DateTime now;
    std::optional<DateTime> lastGift;  // empty: never taken
    bool online = true;
    bool knowsPrices = true;
    bool cannotSave = false;       // the game can't be saved to disk
    bool hasSaveConflict = false;  // a saved game from another device waits for the player's decision
    bool hasNewAward = false;
    bool isTutorialPending = false;  // a tutorial is about to start
    bool waitsForFirstRestaurant = false, worldDone = false;
    bool nextWorldWaits = false;       // it is earned but locked: the player gets to watch it open
    bool letterWaits = false;          // this world's letter has not been shown yet
    bool hasAllStars = false;          // in all worlds
    bool wasThanked = false;           // for all those stars
    bool canOpenGate = false;          // the next lock has all its keys: no offers before it is opened
    std::string_view requestedScreen;  // screen that an opened message from the developers leads to
    bool parcelWaits = false;          // goods from a purchase that went through late
    int offers = 0;  // stored as "OpenOffer"; from 2 on, the limited offer replaces the small ones

    int cupcakesFrom = 0, resortFrom = 0;                                  // the levels that unlock them
    bool knowsCupcakes = false, knowsResort = false, knowsReplay = false;  // no tutorial needed any more
    bool hasWorkedAtResort = false;  // the first job there ends the resort's tutorial

    int wins = 0, winsForGuest = 0;  // since the last guest with a gift, and until the next; 0: none comes
    int losses = 0;
    bool wasHelped = false;  // help was already offered at this number of losses
    int piggy = 0, piggyLeast = 0, piggyMost = 0;
    bool sawPiggyLeast = false, sawPiggyMost = false;

    bool HasLimitedOffer() const;
    bool IsInTutorial() const;  // no offers until it has ended
    static MapVisit Current();
};

struct DueScreen {
    // At most one offer per visit, and none after a thank-you or a tutorial. After a tutorial, no level opens by
    // itself either.
    enum Kind { News, Thanks, Tutorial, Offer };

    std::string_view screen;
    bool (*isDue)(const MapVisit&);
    Kind kind = News;
    void (*onOpen)() = nullptr;                    // records that it was shown
    bool (*isBlocked)(const MapVisit&) = nullptr;  // due, but has to wait; so does everything after it in the table
    float after = 0;  // delay in seconds, during which the player may start something else
};

extern const std::span<const DueScreen> AllDueScreens;

// Lives as long as the map is open and opens no screen twice, whether or not the player took what it offered.
class DueScreens {
  public:
    const DueScreen* Next(const MapVisit& visit) const;
    void MarkShown(const DueScreen& due);

    std::set<std::string_view> shown;
    bool mayOffer = true;  // false once the player has started something on the map
};
