// The screens that open automatically when the player comes to a map. The table in DueScreens.cpp defines their
// order.
#pragma once
#include <optional>
#include <set>
#include <span>
#include <string_view>

#include "platform/base/Calendar.h"

// What the conditions in the table can check.
struct MapVisit {
    int world = 1, currentLevel = 1;
    DateTime now;
    std::optional<DateTime> lastGift;  // when the player last took the daily gift; empty: never
    bool online = true;
    bool knowsPrices = true;         // the app store has sent the prices of its products
    bool cannotSave = false;         // saving the game has failed, and the player doesn't know yet
    bool hasSaveConflict = false;    // the player must choose between two saved games
    bool hasNewAchievement = false;  // an achievement was reached, but not announced yet
    bool isTutorialPending = false;  // the current level brings a new tutorial, such as one about a booster
    bool mustOpenFirstRestaurant = false;  // this is a new world, and the player must open its first restaurant
    bool isWorldRewardDue = false;         // all keys found, but not rewarded yet
    bool canUnlockNextWorld = false;  // earned, but still locked; it is unlocked while the player watches
    bool isLetterPending = false;     // the letter at the end of this world is waiting to be shown
    bool hasAllStars = false;         // in all worlds
    bool wasAllStarsPartyShown = false;
    bool canOpenGate = false;  // the player has reached a gate and has all keys for it; no offers before it is open
    std::string_view requestedScreen;  // by a push message that the player has opened
    bool hasUpgradePictures = true;    // false until the pack of the player's newest restaurant is installed
    bool hasQueuedRewards = false;     // such as those of a late purchase; the player hasn't seen them yet
    bool isLimitedOfferDue = false;    // see state/LimitedOffer.h

    int cupcakesUnlockLevel = 0, resortUnlockLevel = 0;  // the levels of world 1 that unlock them
    // The player needs no tutorial about these any more. Replay: levels can be played again for more stars.
    bool knowsCupcakes = false, knowsResort = false, knowsReplay = false;
    bool hasWorkedAtResort = false;  // has finished a first job there, which ends the resort's tutorial

    int winsSinceAdGuest = 0;                // since a guest last offered a gift for watching an ad
    int winsBetweenAdGuests = 0;             // a guest offers the next gift after this many wins; 0: never
    int losses = 0;                          // while this is odd, the helper pack can be offered
    bool wasHelpOffered = false;             // the helper pack was already offered for this number of losses
    int piggyGems = 0;                       // gems in the piggy bank
    int minPiggyGems = 0, maxPiggyGems = 0;  // the piggy bank is offered once at each of these amounts
    bool sawMinPiggyOffer = false, sawMaxPiggyOffer = false;

    bool HasLimitedOffer() const;
    // True if isTutorialPending, or if the current level unlocks the resort and the tutorial there isn't finished.
    // Offers wait until this is false.
    bool HasUnfinishedTutorial() const;
    static MapVisit Current();
};

struct DueScreen {
    // After a celebration, a tutorial or an offer, no offer opens until the next visit to the map. After a tutorial,
    // the start screen of the next level doesn't open automatically either. News is any other screen.
    enum Kind { News, Celebration, Tutorial, Offer };

    std::string_view screen;  // the name of its popup, or of a tutorial: see ManageLevelReturn.cpp
    bool (*isDue)(const MapVisit&);
    Kind kind = News;
    void (*onOpen)() = nullptr;  // called just before it opens; for an offer, when the player has seen it
    bool (*isBlocked)(const MapVisit&) = nullptr;  // holds back this screen and all rows after it
    float delaySeconds = 0;  // before it opens, if the player starts nothing else in the meantime
};

extern const std::span<const DueScreen> DueScreenTable;  // all screens that can become due

// Chooses the next screen. Lives as long as the map is open. A screen that was marked as shown is not chosen again,
// even if it is still due, except for the screen of queued rewards.
class DueScreens {
  public:
    const DueScreen* Next(const MapVisit& visit) const;
    void MarkShown(const DueScreen& due);

    std::set<std::string_view> shownScreens;
    bool mayOffer = true;  // false after a celebration, tutorial or offer, or once the player has started something
};
