#include "worldmap/DueScreens.h"

namespace {
constexpr int Hour = 3600;  // seconds
const DateTime Noon = DateTime::Of(2026, 6, 1, 12), Yesterday = Noon + -25 * Hour;

MapVisit QuietVisit() {  // nothing is due
    MapVisit visit;
    visit.currentLevel = 30, visit.now = Noon, visit.lastGift = Noon + -Hour;
    visit.knowsCupcakes = visit.knowsResort = visit.knowsReplay = true;
    return visit;
}

TEST(DueScreens, TheMostImportantOneOpensFirst) {
    struct Case {
        const char* situation;
        std::function<void(MapVisit&)> change;
        std::string_view expected;  // "": none
    };
    auto fillPiggyBank = [](MapVisit& v) { v.piggyGems = 50, v.minPiggyGems = 40, v.maxPiggyGems = 100; };
    auto loseThreeTimes = [](MapVisit& v) { v.losses = 3; };
    auto makeOffersDue = [=](MapVisit& v) { fillPiggyBank(v), loseThreeTimes(v); };
    for (auto& [situation, change, expected] : std::vector<Case>{
             {"nothing is due", [](MapVisit&) {}, ""},
             {"a game that can't be saved comes first",
              [](MapVisit& v) { v.cannotSave = v.hasSaveConflict = true; }, "not-saved"},
             {"a saved game of another device comes next",
              [=](MapVisit& v) { makeOffersDue(v), v.hasSaveConflict = v.isWorldRewardDue = true; },
              "saved-elsewhere"},
             {"a new world", [](MapVisit& v) { v.mustOpenFirstRestaurant = true, v.lastGift = Yesterday; },
              "new-restaurant"},
             {"a new achievement comes before a new world",
              [](MapVisit& v) { v.hasNewAchievement = v.mustOpenFirstRestaurant = true; },
              "achievement-notice"},
             {"a push message leads to the shop",
              [=](MapVisit& v) { makeOffersDue(v), v.requestedScreen = "shop"; }, "shop"},
             {"the daily gift comes before the screen of a push message",
              [](MapVisit& v) { v.requestedScreen = "upgrade", v.lastGift = Yesterday; }, "daily-bonus"},
             {"all keys of a world", [](MapVisit& v) { v.isWorldRewardDue = true, v.lastGift = Yesterday; },
              "world-complete"},
             {"the last gift was taken a second before midnight",
              [](MapVisit& v) { v.lastGift = Noon + (-12 * Hour - 1); }, "daily-bonus"},
             {"too early for the first daily gift",
              [](MapVisit& v) { v.lastGift.reset(), v.currentLevel = 4; }, ""},
             {"the first daily gift", [](MapVisit& v) { v.lastGift.reset(), v.currentLevel = 5; },
              "daily-bonus"},
             {"the daily gift comes before offers",
              [=](MapVisit& v) { makeOffersDue(v), v.lastGift = Yesterday; }, "daily-bonus"},
             {"the replay tutorial", [](MapVisit& v) { v.currentLevel = 8, v.knowsReplay = false; },
              "tutorial-replay"},
             {"too early for the replay tutorial",
              [](MapVisit& v) { v.currentLevel = 7, v.knowsReplay = false; }, ""},
             {"a player who skipped the tutorials at levels 10 and 22 gets the resort tutorial first",
              [](MapVisit& v) {
                  v.currentLevel = 25, v.resortUnlockLevel = 10, v.cupcakesUnlockLevel = 22;
                  v.knowsResort = v.knowsCupcakes = false;
              },
              "tutorial-resort"},
             {"enough wins for the guest with a gift",
              [](MapVisit& v) { v.winsSinceAdGuest = 5, v.winsBetweenAdGuests = 5; }, "guest-gift"},
             {"the guest with a gift is switched off",
              [](MapVisit& v) { v.winsSinceAdGuest = 5, v.winsBetweenAdGuests = 0; }, ""},
             {"three losses", loseThreeTimes, "helper-pack"},
             {"three losses, but help was already offered",
              [=](MapVisit& v) { loseThreeTimes(v), v.wasHelpOffered = true; }, ""},
             {"too early for help, which also holds back the piggy bank",
              [=](MapVisit& v) { makeOffersDue(v), v.currentLevel = 20; }, ""},
             {"piggy bank full enough", fillPiggyBank, "piggy-bank"},
             {"no offer while a gate can be opened",
              [=](MapVisit& v) { fillPiggyBank(v), v.canOpenGate = true; }, ""},
             {"piggy bank already seen", [=](MapVisit& v) { fillPiggyBank(v), v.sawMinPiggyOffer = true; },
              ""},
             {"piggy bank completely full",
              [=](MapVisit& v) { fillPiggyBank(v), v.sawMinPiggyOffer = true, v.piggyGems = 100; },
              "piggy-bank"},
             {"the limited offer comes before the helper pack and the piggy bank",
              [=](MapVisit& v) { makeOffersDue(v), v.isLimitedOfferDue = true; }, "limited-offer"},
             {"too early for the limited offer",
              [](MapVisit& v) { v.isLimitedOfferDue = true, v.currentLevel = 9; }, ""},
             {"an unread letter comes before the next world",
              [](MapVisit& v) { v.isLetterPending = v.canUnlockNextWorld = true; }, "letter"},
             {"each world has its own letter", [](MapVisit& v) { v.isLetterPending = true, v.world = 2; },
              "letter-2"},
             {"the last world ends with a farewell",
              [](MapVisit& v) { v.isLetterPending = true, v.world = 3; }, "farewell"},
             {"all stars of all worlds", [](MapVisit& v) { v.hasAllStars = true; }, "farewell"},
             {"a player with all stars needs no boosters",
              [](MapVisit& v) { v.hasAllStars = v.wasAllStarsPartyShown = true, v.isLimitedOfferDue = true; },
              ""},
             {"no offer while a tutorial is pending",
              [=](MapVisit& v) { v.isLimitedOfferDue = true, v.isTutorialPending = true; }, ""},
             {"no offer at the level that unlocks the resort, until the first job there is done",
              [=](MapVisit& v) { v.isLimitedOfferDue = true, v.resortUnlockLevel = v.currentLevel; }, ""},
             {"no limited offer without prices",
              [=](MapVisit& v) { v.isLimitedOfferDue = true, v.knowsPrices = false; }, ""},
             {"no piggy bank without prices either",
              [=](MapVisit& v) { fillPiggyBank(v), v.knowsPrices = false; }, ""},
             {"no limited offer while offline",
              [=](MapVisit& v) { v.isLimitedOfferDue = true, v.online = false; }, ""},
         }) {
        MapVisit visit = QuietVisit();
        change(visit);
        const DueScreen* due = DueScreens().Next(visit);
        EXPECT_EQ(due ? due->screen : "", expected) << situation;
    }
}

TEST(DueScreens, AVisitBringsAtMostOneOffer) {
    MapVisit visit = QuietVisit();
    visit.lastGift = Yesterday;
    visit.losses = 3, visit.piggyGems = 100, visit.minPiggyGems = 40, visit.maxPiggyGems = 100;
    for (int visits = 0; visits < 2; ++visits) {  // nothing has changed at the second visit
        DueScreens screens;
        for (std::string_view expected : {"daily-bonus", "helper-pack", ""}) {
            const DueScreen* due = screens.Next(visit);
            EXPECT_EQ(due ? due->screen : "", expected);
            if (due) screens.MarkShown(*due);
        }
    }
    visit.lastGift = Noon;
    for (bool MapVisit::*celebration :
         {&MapVisit::hasQueuedRewards, &MapVisit::isWorldRewardDue, &MapVisit::isLetterPending,
          &MapVisit::canUnlockNextWorld, &MapVisit::mustOpenFirstRestaurant}) {
        DueScreens screens;
        visit.*celebration = true;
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
