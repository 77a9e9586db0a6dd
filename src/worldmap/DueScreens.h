// What opens by itself when the player is back on the map. One table tells the order: a feature adds its row.
#pragma once
#include <optional>
#include <set>
#include <span>
#include <string_view>

#include "platform/base/Calendar.h"

struct MapVisit {
    int world = 1, newest = 1;
    DateTime now;
    std::optional<DateTime> lastGift;  // none: never taken
    bool online = true;
    bool knowsPrices = true;
    bool losesGame = false;    // the disk refuses it
    bool choosesGame = false;  // another device's saved game waits for an answer
    bool hasNewAward = false;
    bool isTaughtNext = false;  // a lesson is about to speak
    bool waitsForFirstRestaurant = false, worldDone = false;
    bool nextWorldWaits = false;  // its lock opens before the player's eyes
    bool letterWaits = false;     // of this world, when the game stopped before it came
    bool hasAllStars = false;     // of all worlds
    bool wasThanked = false;      // for them
    bool opensLock = false;       // the keys are there: nobody asks for anything before that
    std::string_view asked;       // the screen that a message of the makers led to
    bool parcelWaits = false;     // of a purchase that came late
    int offers = 0;               // "OpenOffer": from 2 on the limited offer comes instead of the small ones

    int cupcakesFrom = 0, resortFrom = 0;                                  // levels
    bool knowsCupcakes = false, knowsResort = false, knowsReplay = false;  // the lesson was there
    bool hasWorkedAtResort = false;  // its first job ends the lesson there

    int wins = 0, winsForGuest = 0;  // since a guest came with a gift; 0: none ever comes
    int losses = 0;
    bool wasHelped = false;  // at this number of losses
    int piggy = 0, piggyLeast = 0, piggyMost = 0;
    bool sawPiggyLeast = false, sawPiggyMost = false;

    bool HasLimitedOffer() const;
    bool IsInLesson() const;  // no offer comes before it has ended
    static MapVisit Current();
};

struct DueScreen {
    // One offer a visit at most, and none after a thank-you or a lesson. After a lesson no level opens by itself either.
    enum Kind { News, Thanks, Lesson, Offer };

    std::string_view screen;
    bool (*isDue)(const MapVisit&);
    Kind kind = News;
    void (*note)() = nullptr;                  // that it was shown
    bool (*waits)(const MapVisit&) = nullptr;  // due, but not yet: until then nothing after it in the table opens either
    float after = 0;                           // seconds in which the player may still turn to something else
};

extern const std::span<const DueScreen> AllDueScreens;

// Lives as long as the map is open, and opens no screen twice, whether the player took what it had or not.
class DueScreens {
  public:
    const DueScreen* Next(const MapVisit& visit) const;
    void NoteShown(const DueScreen& one);

    std::set<std::string_view> shown;
    bool mayOffer = true;  // not any more when he has begun something on the map
};
