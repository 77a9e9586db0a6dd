#include "worldmap/DueScreens.h"

namespace {
const DateTime noon = DateTime::Of(2026, 6, 1, 12);

MapVisit Quiet() {  // a visit on which nothing is due
    MapVisit visit;
    visit.currentLevel = 30, visit.now = noon, visit.lastGift = noon + -3600;
    visit.knowsCupcakes = visit.knowsResort = visit.knowsReplay = true;
    return visit;
}

TEST(DueScreens, OpenOneAtATimeTheMostImportantFirst) {
    struct Case {
        const char* situation;
        std::function<void(MapVisit&)> change;
        std::string_view expected;  // "": nothing
    };
    auto full = [](MapVisit& v) { v.piggy = 50, v.piggyLeast = 40, v.piggyMost = 100; };
    auto lost = [](MapVisit& v) { v.losses = 3; };
    auto both = [=](MapVisit& v) { full(v), lost(v); };
    for (auto& [situation, change, expected] : std::vector<Case>{
             {"a quiet day", [](MapVisit&) {}, ""},
             {"a game that can't be saved comes before everything else",
              [](MapVisit& v) { v.cannotSave = v.hasSaveConflict = true; }, "not-saved"},
             {"a game from another device comes before the rest",
              [=](MapVisit& v) { both(v), v.hasSaveConflict = v.worldDone = true; }, "saved-elsewhere"},
             {"a new world", [](MapVisit& v) { v.waitsForFirstRestaurant = true, v.lastGift = noon + -90000; },
              "new-restaurant"},
             {"an award comes before a new world",
              [](MapVisit& v) { v.hasNewAward = v.waitsForFirstRestaurant = true; }, "achievement-notice"},
             {"a message leads to the shop", [=](MapVisit& v) { both(v), v.requestedScreen = "shop"; },
              "shop"},
             {"but the gift comes first",
              [](MapVisit& v) { v.requestedScreen = "upgrade", v.lastGift = noon + -90000; }, "daily-bonus"},
             {"the last key", [](MapVisit& v) { v.worldDone = true, v.lastGift = noon + -90000; },
              "world-complete"},
             {"a new day", [](MapVisit& v) { v.lastGift = noon + -43201; }, "daily-bonus"},
             {"no gift so far, but too early for one",
              [](MapVisit& v) { v.lastGift.reset(), v.currentLevel = 4; }, ""},
             {"no gift so far", [](MapVisit& v) { v.lastGift.reset(), v.currentLevel = 5; }, "daily-bonus"},
             {"the daily gift comes before offers", [=](MapVisit& v) { both(v), v.lastGift = noon + -90000; },
              "daily-bonus"},
             {"the replay tutorial", [](MapVisit& v) { v.currentLevel = 8, v.knowsReplay = false; },
              "tutorial-replay"},
             {"too early for the replay tutorial",
              [](MapVisit& v) { v.currentLevel = 7, v.knowsReplay = false; }, ""},
             {"a player who skipped the tutorials at levels 10 and 22 gets the resort tutorial first",
              [](MapVisit& v) {
                  v.currentLevel = 25, v.resortFrom = 10, v.cupcakesFrom = 22;
                  v.knowsResort = v.knowsCupcakes = false;
              },
              "tutorial-resort"},
             {"enough wins for a guest", [](MapVisit& v) { v.wins = 5, v.winsForGuest = 5; }, "guest-gift"},
             {"guests never come", [](MapVisit& v) { v.wins = 5; }, ""},
             {"three losses", lost, "helper-pack"},
             {"three losses, but already helped", [=](MapVisit& v) { lost(v), v.wasHelped = true; }, ""},
             {"too early for help, and so for the piggy bank",
              [=](MapVisit& v) { both(v), v.currentLevel = 20; }, ""},
             {"piggy bank full enough", full, "piggy-bank"},
             {"a lock that can open comes before the piggy bank",
              [=](MapVisit& v) { full(v), v.canOpenGate = true; }, ""},
             {"piggy bank already seen", [=](MapVisit& v) { full(v), v.sawPiggyLeast = true; }, ""},
             {"piggy bank completely full",
              [=](MapVisit& v) { full(v), v.sawPiggyLeast = true, v.piggy = 100; }, "piggy-bank"},
             {"the large offer replaces the small ones", [=](MapVisit& v) { both(v), v.offers = 2; },
              "limited-offer"},
             {"too early for the large offer", [](MapVisit& v) { v.offers = 2, v.currentLevel = 9; }, ""},
             {"a letter that a closed game missed comes before the next world",
              [](MapVisit& v) { v.letterWaits = v.nextWorldWaits = true; }, "letter"},
             {"each world has its own letter", [](MapVisit& v) { v.letterWaits = true, v.world = 2; },
              "letter-2"},
             {"the last letter", [](MapVisit& v) { v.letterWaits = true, v.world = 3; }, "farewell"},
             {"the last star of all, in any world", [](MapVisit& v) { v.hasAllStars = true; }, "farewell"},
             {"a player with all stars needs no boosters",
              [](MapVisit& v) { v.hasAllStars = v.wasThanked = true, v.offers = 2; }, ""},
             {"no offer before a booster is taught",
              [=](MapVisit& v) { v.offers = 2, v.isTutorialPending = true; }, ""},
             {"nor while the resort waits for its first job",
              [=](MapVisit& v) { v.offers = 2, v.resortFrom = v.currentLevel; }, ""},
             {"no offer without prices", [=](MapVisit& v) { v.offers = 2, v.knowsPrices = false; }, ""},
             {"no small offer without prices either", [=](MapVisit& v) { full(v), v.knowsPrices = false; },
              ""},
             {"no offer while offline", [=](MapVisit& v) { v.offers = 2, v.online = false; }, ""},
         }) {
        MapVisit visit = Quiet();
        change(visit);
        const DueScreen* due = DueScreens().Next(visit);
        EXPECT_EQ(due ? due->screen : "", expected) << situation;
    }
}

TEST(DueScreens, OpenOnceAVisitWithAtMostOneOffer) {
    MapVisit visit = Quiet();
    visit.lastGift = noon + -90000;
    visit.losses = 3, visit.piggy = 100, visit.piggyLeast = 40, visit.piggyMost = 100;
    for (int visits = 0; visits < 2; ++visits) {  // the player took nothing, so everything is due again next time
        DueScreens screens;
        for (std::string_view expected : {"daily-bonus", "helper-pack", ""}) {
            const DueScreen* due = screens.Next(visit);
            EXPECT_EQ(due ? due->screen : "", expected);
            if (due) screens.MarkShown(*due);
        }
    }
    visit.lastGift = noon;
    for (bool MapVisit::*gift : {&MapVisit::parcelWaits, &MapVisit::worldDone, &MapVisit::letterWaits,
                                 &MapVisit::nextWorldWaits, &MapVisit::waitsForFirstRestaurant}) {
        DueScreens screens;
        visit.*gift = true;
        screens.MarkShown(*screens.Next(visit));
        visit.*gift = false;
        EXPECT_FALSE(screens.Next(visit)) << "no offer may follow a purchase, the end of a world or the "
                                             "beginning of one";
    }
    DueScreens screens;
    visit.knowsReplay = false;
    screens.MarkShown(*screens.Next(visit));
    EXPECT_FALSE(screens.Next(visit)) << "no offer may follow a tutorial";
}
}  // namespace
