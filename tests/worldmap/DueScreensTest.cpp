#include "worldmap/DueScreens.h"

namespace {
const DateTime noon = DateTime::Of(2026, 6, 1, 12);

MapVisit Quiet() {  // a visit on which nothing is due
    MapVisit visit;
    visit.newest = 30, visit.now = noon, visit.lastGift = noon + -3600;
    visit.knowsCupcakes = visit.knowsResort = visit.knowsReplay = true;
    return visit;
}

TEST(DueScreens, OneAtATimeTheMostImportantFirst) {
    struct Case {
        const char* what;
        std::function<void(MapVisit&)> change;
        std::string_view opens;  // "": nothing
    };
    auto full = [](MapVisit& v) { v.piggy = 50, v.piggyLeast = 40, v.piggyMost = 100; };
    auto lost = [](MapVisit& v) { v.losses = 3; };
    auto both = [=](MapVisit& v) { full(v), lost(v); };
    for (auto& [what, change, opens] : std::vector<Case>{
             {"a quiet day", [](MapVisit&) {}, ""},
             {"a disk that refuses the game before all",
              [](MapVisit& v) { v.losesGame = v.choosesGame = true; }, "not-saved"},
             {"another device's game before the rest",
              [=](MapVisit& v) { both(v), v.choosesGame = v.worldDone = true; }, "saved-elsewhere"},
             {"a new world", [](MapVisit& v) { v.waitsForFirstRestaurant = true, v.lastGift = noon + -90000; },
              "new-restaurant"},
             {"an award before a new world",
              [](MapVisit& v) { v.hasNewAward = v.waitsForFirstRestaurant = true; }, "achievement-notice"},
             {"a message led to the shop", [=](MapVisit& v) { both(v), v.asked = "shop"; }, "shop"},
             {"but the gift comes first",
              [](MapVisit& v) { v.asked = "upgrade", v.lastGift = noon + -90000; }, "daily-bonus"},
             {"the last key", [](MapVisit& v) { v.worldDone = true, v.lastGift = noon + -90000; },
              "world-complete"},
             {"a new day", [](MapVisit& v) { v.lastGift = noon + -43201; }, "daily-bonus"},
             {"no gift yet, too early", [](MapVisit& v) { v.lastGift.reset(), v.newest = 4; }, ""},
             {"no gift yet", [](MapVisit& v) { v.lastGift.reset(), v.newest = 5; }, "daily-bonus"},
             {"the gift first", [=](MapVisit& v) { both(v), v.lastGift = noon + -90000; }, "daily-bonus"},
             {"replay lesson", [](MapVisit& v) { v.newest = 8, v.knowsReplay = false; }, "lesson-replay"},
             {"too early", [](MapVisit& v) { v.newest = 7, v.knowsReplay = false; }, ""},
             {"who went his own way at levels 10 and 22 gets his letter later, and leaves with it",
              [](MapVisit& v) {
                  v.newest = 25, v.resortFrom = 10, v.cupcakesFrom = 22;
                  v.knowsResort = v.knowsCupcakes = false;
              },
              "lesson-resort"},
             {"enough wins for a guest", [](MapVisit& v) { v.wins = 5, v.winsForGuest = 5; }, "guest-gift"},
             {"guests never come", [](MapVisit& v) { v.wins = 5; }, ""},
             {"lost", lost, "helper-pack"},
             {"lost, helped already", [=](MapVisit& v) { lost(v), v.wasHelped = true; }, ""},
             {"too early for help, and so for the piggy bank", [=](MapVisit& v) { both(v), v.newest = 20; },
              ""},
             {"full enough", full, "piggy-bank"},
             {"a lock opens first", [=](MapVisit& v) { full(v), v.opensLock = true; }, ""},
             {"seen", [=](MapVisit& v) { full(v), v.sawPiggyLeast = true; }, ""},
             {"full", [=](MapVisit& v) { full(v), v.sawPiggyLeast = true, v.piggy = 100; }, "piggy-bank"},
             {"the large offer in place of the small ones", [=](MapVisit& v) { both(v), v.offers = 2; },
              "limited-offer"},
             {"too early for the large offer", [](MapVisit& v) { v.offers = 2, v.newest = 9; }, ""},
             {"a letter, when the game stopped before it, and then the next world",
              [](MapVisit& v) { v.letterWaits = v.nextWorldWaits = true; }, "letter"},
             {"each world has its own", [](MapVisit& v) { v.letterWaits = true, v.world = 2; }, "letter-2"},
             {"the last letter", [](MapVisit& v) { v.letterWaits = true, v.world = 3; }, "farewell"},
             {"the last star of all, in any world", [](MapVisit& v) { v.hasAllStars = true; }, "farewell"},
             {"who has them all needs no helpers",
              [](MapVisit& v) { v.hasAllStars = v.wasThanked = true, v.offers = 2; }, ""},
             {"no offer before the lesson of a helper",
              [=](MapVisit& v) { v.offers = 2, v.isTaughtNext = true; }, ""},
             {"nor while the resort waits for its first job",
              [=](MapVisit& v) { v.offers = 2, v.resortFrom = v.newest; }, ""},
             {"no offer without prices", [=](MapVisit& v) { v.offers = 2, v.knowsPrices = false; }, ""},
             {"not even a small one", [=](MapVisit& v) { full(v), v.knowsPrices = false; }, ""},
             {"not without a network", [=](MapVisit& v) { v.offers = 2, v.online = false; }, ""},
         }) {
        MapVisit visit = Quiet();
        change(visit);
        const DueScreen* due = DueScreens().Next(visit);
        EXPECT_EQ(due ? due->screen : "", opens) << what;
    }
}

TEST(DueScreens, EachOnceAVisitAndOneOfferAtMost) {
    MapVisit visit = Quiet();
    visit.lastGift = noon + -90000;
    visit.losses = 3, visit.piggy = 100, visit.piggyLeast = 40, visit.piggyMost = 100;
    for (int times = 0; times < 2; ++times) {  // the player took nothing, so everything is due again next time
        DueScreens screens;
        for (std::string_view opens : {"daily-bonus", "helper-pack", ""}) {
            const DueScreen* due = screens.Next(visit);
            EXPECT_EQ(due ? due->screen : "", opens);
            if (due) screens.NoteShown(*due);
        }
    }
    visit.lastGift = noon;
    for (bool MapVisit::*gift : {&MapVisit::parcelWaits, &MapVisit::worldDone, &MapVisit::letterWaits,
                                 &MapVisit::nextWorldWaits, &MapVisit::waitsForFirstRestaurant}) {
        DueScreens screens;
        visit.*gift = true;
        screens.NoteShown(*screens.Next(visit));
        visit.*gift = false;
        EXPECT_FALSE(screens.Next(visit)) << "nobody wants anything right after a purchase, the end of a "
                                             "world or the beginning of one";
    }
    DueScreens screens;
    visit.knowsReplay = false;
    screens.NoteShown(*screens.Next(visit));
    EXPECT_FALSE(screens.Next(visit)) << "nor after a lesson";
}
}  // namespace
