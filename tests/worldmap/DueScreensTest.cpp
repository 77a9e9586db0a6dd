/*
 * Describes situations in which the map could open a screen by itself, and checks which one
 * DueScreens picks. The first test starts each situation from a quiet visit, sets the fields that
 * matter, and lets expectScreen ask Next, compare the screen's name and put the quiet visit back.
 * It uses a new DueScreens each time, so conditions and priorities alone decide. The second test
 * keeps one DueScreens for a whole visit and passes what Next returns to MarkShown, so earlier
 * screens limit later ones. Next returns null if nothing is due.
 */
#include <gtest/gtest.h>

#include <string_view>

#include "worldmap/DueScreens.h"

namespace {
constexpr int Hour = 3600;  // seconds
// 25 hours before noon is 11:00 on May 31, so a gift taken Yesterday is more than a day old and
// also belongs to an earlier date.
const DateTime Noon = DateTime::Of(2026, 6, 1, 12), Yesterday = Noon + -25 * Hour;

// Level 30 lies above the levels that the situations below call too early, and the last gift was
// taken at 11:00 on the same day. The result of a situation therefore depends on the fields that
// it sets itself.
MapVisit QuietVisit() {  // nothing is due
    MapVisit visit;
    visit.currentLevel = 30;
    visit.now = Noon;
    visit.lastGift = Noon + -Hour;
    visit.knowsCupcakes = visit.knowsResort = visit.knowsReplay = true;
    return visit;
}

TEST(DueScreens, TheMostImportantOneOpensFirst) {
    MapVisit visit = QuietVisit();
    // 50 gems lie between the minimum and the maximum: enough for a first offer, but the bank
    // isn't full.
    auto fillPiggyBank = [&] {
        visit.piggyGems = 50;
        visit.minPiggyGems = 40;
        visit.maxPiggyGems = 100;
    };
    auto makeOffersDue = [&] {
        fillPiggyBank();
        visit.losses = 3;
    };
    // Checks which screen opens; "": none.
    auto expectScreen = [&](std::string_view expected, const char* situation) {
        // A new DueScreens has nothing marked as shown. It is destroyed at the end of this
        // statement, so the screen that Next points to must outlive it.
        const DueScreen* due = DueScreens().Next(visit);
        EXPECT_EQ(due ? due->screen : "", expected) << situation;
        visit = QuietVisit();  // for the next situation
    };

    expectScreen("", "nothing is due");
    visit.cannotSave = visit.hasSaveConflict = true;
    expectScreen("not-saved", "a game that can't be saved comes first");
    makeOffersDue();
    visit.hasSaveConflict = visit.isWorldRewardDue = true;
    expectScreen("saved-elsewhere", "a saved game of another device comes next");
    visit.mustOpenFirstRestaurant = true;
    visit.lastGift = Yesterday;
    expectScreen("new-restaurant", "a new world");
    visit.hasNewAchievement = visit.mustOpenFirstRestaurant = true;
    expectScreen("achievement-notice", "a new achievement comes before a new world");

    makeOffersDue();
    visit.requestedScreen = "shop";
    expectScreen("shop", "a push message leads to the shop");
    visit.requestedScreen = "upgrade";
    visit.hasUpgradePictures = false;
    expectScreen("", "a push message leads to the upgrades, but their pictures aren't installed");
    visit.requestedScreen = "upgrade";
    visit.lastGift = Yesterday;
    expectScreen("daily-bonus", "the daily gift comes before the screen of a push message");
    visit.isWorldRewardDue = true;
    visit.lastGift = Yesterday;
    expectScreen("world-complete", "all keys of a world");
    // Noon minus 12 hours and one second is 23:59:59 on May 31. The gift is due although barely
    // half a day has passed: the date decides, not the number of hours.
    visit.lastGift = Noon + (-12 * Hour - 1);
    expectScreen("daily-bonus", "the last gift was taken a second before midnight");
    visit.lastGift.reset();
    visit.currentLevel = 4;
    expectScreen("", "too early for the first daily gift");
    visit.lastGift.reset();
    visit.currentLevel = 5;
    expectScreen("daily-bonus", "the first daily gift");
    makeOffersDue();
    visit.lastGift = Yesterday;
    expectScreen("daily-bonus", "the daily gift comes before offers");

    visit.currentLevel = 8;
    visit.knowsReplay = false;
    expectScreen("tutorial-replay", "the replay tutorial");
    visit.currentLevel = 7;
    visit.knowsReplay = false;
    expectScreen("", "too early for the replay tutorial");
    visit.currentLevel = 25;
    visit.resortUnlockLevel = 10;
    visit.cupcakesUnlockLevel = 22;
    visit.knowsResort = visit.knowsCupcakes = false;
    expectScreen("tutorial-resort",
                 "a player who skipped the tutorials at levels 10 and 22 gets the resort tutorial first");

    visit.winsSinceAdGuest = 5;
    visit.winsBetweenAdGuests = 5;
    expectScreen("guest-gift", "enough wins for the guest with a gift");
    visit.winsSinceAdGuest = 5;
    visit.winsBetweenAdGuests = 5;
    visit.online = false;
    expectScreen("", "the gift waits until its ad can be played");
    // Zero switches the guest off, although a plain comparison of 5 wins with 0 would make the
    // gift due.
    visit.winsSinceAdGuest = 5;
    visit.winsBetweenAdGuests = 0;
    expectScreen("", "the guest with a gift is switched off");

    visit.losses = 3;
    expectScreen("helper-pack", "three losses");
    visit.losses = 3;
    visit.wasHelpOffered = true;
    expectScreen("", "three losses, but help was already offered");
    makeOffersDue();
    visit.currentLevel = 20;
    expectScreen("", "too early for help, which also holds back the piggy bank");
    fillPiggyBank();
    expectScreen("piggy-bank", "piggy bank full enough");
    fillPiggyBank();
    visit.canOpenGate = true;
    expectScreen("", "no offer while a gate can be opened");
    // Once seen, the offer stays away at 50 gems and comes back at 100, when the bank is full.
    fillPiggyBank();
    visit.sawMinPiggyOffer = true;
    expectScreen("", "piggy bank already seen");
    fillPiggyBank();
    visit.sawMinPiggyOffer = true;
    visit.piggyGems = 100;
    expectScreen("piggy-bank", "piggy bank completely full");

    makeOffersDue();
    visit.isLimitedOfferDue = true;
    expectScreen("limited-offer", "the limited offer comes before the helper pack and the piggy bank");
    visit.isLimitedOfferDue = true;
    visit.currentLevel = 9;
    expectScreen("", "too early for the limited offer");

    visit.isLetterPending = visit.canUnlockNextWorld = true;
    expectScreen("letter", "an unread letter comes before the next world");
    visit.isLetterPending = true;
    visit.world = 2;
    expectScreen("letter-2", "each world has its own letter");
    visit.isLetterPending = true;
    visit.world = 3;
    expectScreen("farewell", "the last world ends with a farewell");
    visit.hasAllStars = true;
    expectScreen("farewell", "all stars of all worlds");
    visit.hasAllStars = visit.wasAllStarsPartyShown = true;
    visit.isLimitedOfferDue = true;
    expectScreen("", "a player with all stars needs no boosters");

    visit.isLimitedOfferDue = true;
    visit.isTutorialPending = true;
    expectScreen("", "no offer while a tutorial is pending");
    visit.isLimitedOfferDue = true;
    visit.resortUnlockLevel = visit.currentLevel;
    expectScreen("", "no offer at the level that unlocks the resort, until the first job there is done");
    visit.isLimitedOfferDue = true;
    visit.knowsPrices = false;
    expectScreen("", "no limited offer without prices");
    fillPiggyBank();
    visit.knowsPrices = false;
    expectScreen("", "no piggy bank without prices either");
    visit.isLimitedOfferDue = true;
    visit.online = false;
    expectScreen("", "no limited offer while offline");
}

// The gift, the losses and the full piggy bank are all due at once. The gift is no offer, so the
// helper pack may follow it, but then the piggy bank has to wait for another visit.
TEST(DueScreens, AVisitBringsAtMostOneOffer) {
    MapVisit visit = QuietVisit();
    visit.lastGift = Yesterday;
    visit.losses = 3;
    visit.piggyGems = 100;
    visit.minPiggyGems = 40;
    visit.maxPiggyGems = 100;
    for (int visits = 0; visits < 2; ++visits) {  // nothing has changed at the second visit
        // The object remembers what was shown, so a new one brings the same sequence again for
        // unchanged data.
        DueScreens screens;
        for (std::string_view expected : {"daily-bonus", "helper-pack", ""}) {
            const DueScreen* due = screens.Next(visit);
            EXPECT_EQ(due ? due->screen : "", expected);
            if (due) screens.MarkShown(*due);
        }
    }
    // Today's gift is now taken, but the losses and the full piggy bank still make offers due.
    // Without them, the null results below would prove nothing.
    visit.lastGift = Noon;
    for (bool MapVisit::*celebration :
         {&MapVisit::hasQueuedRewards, &MapVisit::isWorldRewardDue, &MapVisit::isLetterPending,
          &MapVisit::canUnlockNextWorld, &MapVisit::mustOpenFirstRestaurant}) {
        DueScreens screens;
        visit.*celebration = true;
        // Next can be dereferenced here because the flag just set makes a screen due. Clearing the
        // flag afterwards leaves the offers as the candidates.
        screens.MarkShown(*screens.Next(visit));
        visit.*celebration = false;
        EXPECT_FALSE(screens.Next(visit)) << "no offer should follow a celebration";
    }
    DueScreens screens;
    visit.knowsReplay = false;
    screens.MarkShown(*screens.Next(visit));
    EXPECT_FALSE(screens.Next(visit)) << "no offer should follow a tutorial";
}
}  // namespace
