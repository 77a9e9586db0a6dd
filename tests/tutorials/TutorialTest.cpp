// The tutorials of levels, and the hints for idle players.
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <string>
#include <tuple>
#include <utility>
#include <vector>

#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "kitchen/DishView.h"
#include "kitchen/DrinkMachine.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/HeartTimeLest.h"
#include "level/StatusObject.h"
#include "platform/base/Random.h"
#include "platform/draw/Layers.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/Shade.h"
#include "platform/widgets/Text.h"
#include "state/Cupcakes.h"
#include "state/LevelEvents.h"
#include "state/LevelRules.h"
#include "state/Restaurants.h"
#include "support/CoveredFraction.h"
#include "support/DonutLevel.h"
#include "support/Equip.h"
#include "support/FollowTutorial.h"
#include "support/KitchenShift.h"
#include "support/RestaurantNumbers.h"
#include "support/RunningLevel.h"
#include "support/SaveScreenshot.h"
#include "tutorials/AutoTutorial.h"
#include "tutorials/Recipes.h"
#include "tutorials/TutorialHC.h"
#include "tutorials/TutorialScript.h"

namespace {
constexpr Vec2 Anywhere{0, -100};   // for panels that a tap anywhere continues
constexpr auto ReadingTime = 1.1s;  // such a panel ignores taps for its first second

// What a level is expected to teach. Empty `panels` stand for a player who already knows the rule,
// so that nothing may appear.
struct LevelTutorial {
    int level;
    const char* key;          // stored when the player has completed the tutorial
    std::vector<int> panels;  // in the order in which they appear, numbered like those in content/tutorials
};
// Shared by several tests. Level 1 must stay the first entry, because the test about the pause
// takes its panels from there. A panel can come twice in one tutorial, as 18 does in level 1, so
// its number alone doesn't tell how far the player has got.
const LevelTutorial DonutTutorials[]{{1, "Tutorial11", {0, 1, 2, 3, 8, 18, 4, 5, 18, 17}},
                                     {2, "Tutorial12", {19, 4, 30, 21, 22, 17, 23}},
                                     {6, "TutorialTime", {12}},
                                     {7, "TutorialLike", {31}}};
}

TEST(Tutorials, EndWhenThePlayerDoesWhatTheyShow) {
    for (const LevelTutorial& expected : DonutTutorials) {
        SCOPED_TRACE(expected.level);
        DonutLevel shift(expected.level);
        ASSERT_TRUE(TutorialHC::Instance());
        EXPECT_EQ(FollowTutorial(shift), expected.panels);
        EXPECT_TRUE(Storage().HasKey(expected.key));
        // The level must go on after the tutorial: a guest has to be there within 15 seconds.
        EXPECT_TRUE(shift.AdvanceUntil([] { return !GameSetting.LstCustomerCreate.empty(); }, 15s));
    }
}

// Level 4 has no tutorial and serves as the comparison: it proves that 20 idle seconds are enough
// for the chef to play the "waiting" clip. Without it, the missing clip in level 1 would prove
// nothing.
TEST(Tutorials, KeepTheChefFromLookingAround) {
    for (int level : {1, 4}) {
        DonutLevel shift(level);
        const bool hasTutorial = static_cast<bool>(TutorialHC::Instance());
        EXPECT_EQ(hasTutorial, level == 1);
        auto* chef = CharacterObject::Instance()->node().Find("body")->Get<Skeleton>();
        const bool looksAround = shift.AdvanceUntil([&] { return chef->CurrentClip() == "waiting"; }, 20s);
        EXPECT_EQ(looksAround, !hasTutorial);
    }
}

TEST(Tutorials, TheGuestsOfATutorialStartInsideTheRoom) {
    DonutLevel shift(2);
    // Waits for all three guests, so that the loop below checks each of them and can't pass on an
    // empty list.
    ASSERT_TRUE(shift.AdvanceUntil([] { return GameSetting.LstCustomerCreate.size() == 3; }, 10s));
    // The drawing layer tells where a guest is, so the test needs no positions.
    for (auto& guest : GameSetting.LstCustomerCreate) EXPECT_EQ(guest->node().layer, Layer::Guests);
}

// Levels 13, 16 and 19 teach a booster each, level 22 the cupcakes. Each level runs in a
// Playthrough of its own, which starts with empty storage.
TEST(Tutorials, BreakfastHouseTeachesBoostersAndCupcakes) {
    for (const LevelTutorial& expected :
         {LevelTutorial{13, "TutorialBoostSpeed", {15}}, LevelTutorial{16, "TutorialBoostPatience", {17}},
          LevelTutorial{19, "TutorialBoostFastCook", {18}}, LevelTutorial{22, "Tutorial122", {19, 20}}}) {
        SCOPED_TRACE(expected.level);
        // Playthrough calls this after it has emptied the storage and before it loads the level.
        // The key is deleted after Equip, so that the tutorial is new to the player whatever Equip
        // has stored.
        auto setUp = [&] {
            Equip(BreakfastHouse, expected.level, 1);
            Storage().DeleteKey(expected.key);
        };
        Playthrough shift({.restaurant = BreakfastHouse, .level = expected.level, .setUp = setUp});
        ASSERT_TRUE(shift.AdvanceUntil([] { return static_cast<bool>(TutorialHC::Instance()); }, 25s));
        EXPECT_EQ(shift.IsShown("new-dish"), expected.level != 16)
            << "each of these levels except 16 should introduce a dish";
        // Runs while FollowTutorial works through the panels. The screen that introduces a dish
        // must be closed by then, or it would compete with the panel for the player's taps.
        auto onPanel = [&] {
            EXPECT_FALSE(shift.IsShown("new-dish"));
            constexpr int AfterTheCupcake = 20;  // a tap anywhere ends the tutorial
            // In this table, only level 22 has panel 20, so the double tap below is tried just
            // there.
            if (TutorialHC::Instance()->CurrentStep != AfterTheCupcake) return;
            shift.Advance(2s);
            // Puts one cupcake in stock. The first tap ends the tutorial, and the second follows
            // 0.15 seconds later. If the second were taken as a wish to use the cupcake, the count
            // would fall from 1 to 0.
            Cupcakes::Add(1);
            for (int tap = 0; tap < 2; ++tap) {
                shift.Tap(shift.Find("cupcake")->CanvasPosition());
                shift.Advance(0.15s);
            }
            EXPECT_EQ(Cupcakes::Count(), 1) << "the second tap of a double tap should not use up a cupcake";
        };
        EXPECT_EQ(FollowTutorial(shift, onPanel), expected.panels);
        EXPECT_TRUE(Storage().HasKey(expected.key));
        EXPECT_TRUE(shift.AdvanceUntil([] { return !GameSetting.LstCustomerCreate.empty(); }, 15s));
    }
}

// Level 45 comes twice: first for a player to whom the rule is new, then for one who knows it and
// must see no panel.
TEST(Tutorials, BurgerTerraceExplainsEachRuleOnce) {
    for (const LevelTutorial& expected :
         {LevelTutorial{45, "IsFinish1", {47}}, LevelTutorial{45, "IsFinish1", {}},
          LevelTutorial{48, "IsFinish3", {49}}, LevelTutorial{52, "IsFinish2", {48}}}) {
        SCOPED_TRACE(expected.level);
        auto setUp = [&] {
            Equip(BurgerTerrace, expected.level, 1);
            // The key is deleted just for players who should see the panel. In the second run of
            // level 45 it can't be left over from the first, because each Playthrough empties the
            // storage. It has to be there after Equip.
            const bool isNewToPlayer = !expected.panels.empty();
            if (isNewToPlayer) Storage().DeleteKey(expected.key);
        };
        Playthrough shift({.restaurant = BurgerTerrace, .level = expected.level, .setUp = setUp});
        ASSERT_TRUE(shift.AdvanceUntil([] { return GameSetting.isStartGame; }, 20s));
        shift.Advance(1s);
        auto expectContinueSign = [&] { EXPECT_TRUE(shift.IsShown("tutorial-next")); };
        // There is no check for a running tutorial before this, since the second entry has none.
        // FollowTutorial then has to return an empty list, and the callback has nothing to check.
        EXPECT_EQ(FollowTutorial(shift, expectContinueSign), expected.panels);
        EXPECT_TRUE(Storage().HasKey(expected.key));
        EXPECT_TRUE(shift.AdvanceUntil([] { return !GameSetting.LstCustomerCreate.empty(); }, 15s));
    }
}

TEST(Tutorials, TapsElsewhereChangeNothing) {
    for (const LevelTutorial& expected : DonutTutorials) {
        SCOPED_TRACE(expected.level);
        DonutLevel shift(expected.level);
        // Taps each place of the kitchen except the target. It returns early if the panel has no
        // target, because a tap anywhere may continue such a panel, and the list of panels would
        // then no longer show whether stray taps are ignored.
        auto tapElsewhere = [&] {
            auto tutorial = TutorialHC::Instance();
            if (!tutorial->Target()) return;
            size_t queuedTaps = CharacterObject::Instance()->ListTypePos.size();
            // Entries of this list can be empty, so each is tested before its node is used.
            for (auto& place : GameManage::Instance()->LstItemClick)
                if (place && &place->node() != tutorial->Target())
                    shift.Tap(place->node().ToCanvas() * place->node().Bounds().Centre());
            // The places that the chef still has to go to are queued in ListTypePos. The same size
            // as before means that none of the taps was accepted.
            EXPECT_EQ(CharacterObject::Instance()->ListTypePos.size(), queuedTaps);
        };
        EXPECT_EQ(FollowTutorial(shift, tapElsewhere), expected.panels);
    }
}

// The only panel of this tutorial appears when the first guest reaches the bar. Taps that were meant for the
// kitchen must not skip it.
TEST(Tutorials, TheKitchenWorksUntilThePanelAppears) {
    DonutLevel shift(7);
    auto tutorial = TutorialHC::Instance();
    // The tutorial exists from the start of the level, but its panel doesn't show yet. Until then,
    // taps belong to the kitchen.
    ASSERT_TRUE(tutorial && !tutorial->IsPanelShown());
    shift.Tap("box-dough");
    // The clock of the pan is no longer free once the dough is in it, which proves that the tap on
    // the box has reached the kitchen.
    EXPECT_TRUE(shift.AdvanceUntil([&] { return !shift.Find<ItemClick>("fryer-1")->_clock->IsFree(); }, 3s));
    ASSERT_TRUE(shift.AdvanceUntil([&] { return tutorial->IsPanelShown(); }, 15s));
    // The taps come about 0.25, 0.5 and 0.8 seconds after the panel has appeared, all within the
    // first second, in which it ignores them.
    for (int tap = 0; tap < 3; ++tap) {
        shift.Advance(0.25s);
        shift.Tap(Anywhere);
    }
    EXPECT_TRUE(tutorial && tutorial->IsPanelShown());
    // Panel 31 still has to be in the list. If one of the early taps had closed it, the list would
    // be empty.
    EXPECT_EQ(FollowTutorial(shift), std::vector{31});
}

// The levels with a tutorial in which the player makes and serves a dish. In content/tutorials, only these tutorials
// and the one about cupcakes have no `key`. The game makes their keys from the world and the level.
static std::vector<int> LevelsWithDishTutorial(const Restaurant& restaurant) {
    std::vector<int> levels;
    // One level is opened so that the restaurant's data is loaded. The loop then changes nothing
    // but the level's number and asks for the script that belongs to it, which is much faster than
    // opening each level.
    Playthrough shift({.restaurant = restaurant.id, .level = restaurant.firstLevel});
    EXPECT_TRUE(shift.AdvanceUntil([] { return GameSetting.isStartGame; }, 20s));
    for (int level = restaurant.firstLevel; level <= restaurant.lastLevel; ++level) {
        GameSetting.Num_Levels = level;
        // Null if the level starts without a tutorial.
        auto* start = TutorialScript::Current().StartOfLevel();
        if (start && start->key.empty() && start->when != "Cupcake") levels.push_back(level);
    }
    // Restores the number of the level that is really open, because `shift` lives until the
    // function returns and still has to close it.
    GameSetting.Num_Levels = restaurant.firstLevel;
    return levels;
}

// Taps what the tutorial points at. While it points at nothing, taps random places, up to `randomTaps` in all.
static void FollowWithRandomTaps(Playthrough& shift, int randomTaps) {
    auto tutorial = TutorialHC::Instance();
    // The length of the current standstill and of the longest one so far, in seconds of game time.
    double stuckSeconds = 0, maxStuckSeconds = 0;
    std::string tappedNames;
    // At 0.1 seconds a round, 1500 rounds are at least 150 seconds of game time. A tutorial that
    // hangs thus ends the loop and fails the checks below instead of blocking the test.
    for (int i = 0; i < 1500 && TutorialHC::Instance(); ++i) {
        // Looked up before the tap, which may move the tutorial to its next step. It may be null,
        // so it is tested before use.
        auto* panel = TutorialScript::Current().Panel(tutorial->CurrentStep);
        // A target counts only while its panel is shown. Between panels the tutorial points at
        // nothing, and the random taps get their turn.
        if (Node* target = tutorial->IsPanelShown() ? tutorial->Target() : nullptr) {
            tappedNames += " [" + target->name + "]";
            shift.Tap(target->ToCanvas() * target->Bounds().Centre());
        } else if (tutorial->IsPanelShown() && panel && panel->tapTarget == "anywhere") {
            shift.Tap(Anywhere);
        } else if (randomTaps > 0 && i % 4 == 0) {
            // One round in four gets here, so random taps are at least 0.4 seconds apart. If the
            // chosen entry is empty, closed or of an excluded kind, the round passes without a tap
            // and the number of remaining taps stays the same.
            const auto& places = GameManage::Instance()->LstItemClick;
            // Playthrough has seeded the random numbers, so a failure with a certain level and
            // seed can be repeated.
            auto& place = places[static_cast<size_t>(TheRandom().Range(0, static_cast<int>(places.size())))];
            if (place && place->IsOpen() && place->action != PlaceAction::Serve &&
                place->action != PlaceAction::Nothing) {
                tappedNames += " " + place->node().name;
                --randomTaps;
                shift.Tap(AutoTutorial::TapPosition(*place));
            }
        }
        shift.Advance(0.1s);
        // The tutorial is stuck if a guest waits and the chef has nothing left to do, but no panel
        // tells the player how to go on.
        const bool isStuck = TutorialHC::Instance() && !tutorial->IsPanelShown() &&
                             KitchenShift::IsGuestWaiting() && CharacterObject::Instance()->ListTypePos.empty();
        // Just an unbroken standstill adds up. One round in which something happens sets it back
        // to 0, so the normal short gaps between panels don't accumulate.
        stuckSeconds = isStuck ? stuckSeconds + 0.1 : 0;
        maxStuckSeconds = std::max(maxStuckSeconds, stuckSeconds);
    }
    // Allows fewer than about 20 rounds of 0.1 seconds in a row.
    EXPECT_LT(maxStuckSeconds, 2) << "the tutorial should soon show the next panel; taps:" << tappedNames;
    EXPECT_FALSE(TutorialHC::Instance()) << "the tutorial should end; taps:" << tappedNames;
    // A tutorial could also end without its dish, for example if stray taps made it skip steps.
    // The two checks above would not notice that.
    EXPECT_GT(GameSetting.Current_Dishes, 0) << "a dish should be served; taps:" << tappedNames;
}

class DishTutorial : public testing::TestWithParam<int> {};  // by restaurant

TEST_P(DishTutorial, GetsTheDishServedWhateverElseIsTapped) {
    const Restaurant& restaurant = *FindRestaurant(GetParam());
    // The list is complete before the first level is played, and the Playthrough that was needed
    // for it is gone by then. Two at a time would disturb each other, since they share the stage,
    // the storage and GameSetting.
    for (int level : LevelsWithDishTutorial(restaurant))
        for (unsigned seed = 1; seed <= 3; ++seed) {
            SCOPED_TRACE("level " + std::to_string(level) + ", seed " + std::to_string(seed));
            // The world and the level follow each other without a separator: level 1 of the donut
            // shop in world 1 gives "Tutorial11", level 22 of the breakfast house in the same
            // world "Tutorial122".
            const std::string key = "Tutorial" + std::to_string(restaurant.world) + std::to_string(level);
            auto setUp = [&] {
                Equip(restaurant.id, level, 1);
                Storage().DeleteKey(key);
            };
            Playthrough shift({.restaurant = restaurant.id, .level = level, .setUp = setUp, .seed = seed});
            ASSERT_TRUE(shift.AdvanceUntil([] { return GameSetting.isStartGame; }, 20s));
            ASSERT_TRUE(TutorialHC::Instance());
            // The three seeds differ in the number of random taps as well as in their places: up
            // to 3, 6 and 9.
            FollowWithRandomTaps(shift, static_cast<int>(seed) * 3);
            EXPECT_TRUE(Storage().HasKey(key));
        }
}
// Range excludes its end, so the restaurants are 1 to 9. The name of each test ends in the
// restaurant's number.
INSTANTIATE_TEST_SUITE_P(Restaurant, DishTutorial, testing::Range(1, 10), testing::PrintToStringParamName());

// The panels that point at a tray usually ask the player to take the food from it. With full hands, the chef should
// put food down there instead, so the text is a tip about full hands.
TEST(Tutorials, WithFullHandsTheTutorialPointsAtATray) {
    int donut = 0;  // the order of the first guest
    DonutLevel shift(1);
    auto tutorial = TutorialHC::Instance();
    // Also follows the tutorial until a guest orders another dish.
    auto isAnotherDishOrdered = [&] {
        // May be null while no guest is waiting. The first guest found sets `donut`, whose 0 means
        // "not known yet", and a later one whose order doesn't contain that dish ends the wait.
        auto* guest = LeastPatientGuest();
        if (guest && !donut) donut = guest->ProductID.front();
        if (guest && !std::ranges::count(guest->ProductID, donut)) return true;
        Node* target = tutorial && tutorial->IsPanelShown() ? tutorial->Target() : nullptr;
        shift.Tap(target ? target->ToCanvas() * target->Bounds().Centre() : Anywhere);
        shift.Advance(0.2s);
        return false;
    };
    // The condition plays the game itself, so the limit is longer than it looks. Each of its 3600
    // calls takes 2 steps for the tap and 12 for the 0.2 seconds, and AdvanceUntil adds one: 15
    // steps or 0.25 seconds, up to 15 minutes of game time in all.
    ASSERT_TRUE(shift.AdvanceUntil(isAnotherDishOrdered, 60s));
    // With both hands full of a dish that this guest doesn't want, the chef can neither serve nor
    // pick up anything, and has to put something down first.
    CharacterObject::Instance()->hands.dishes = {donut, donut};  // the guest has not ordered these
    auto isPointingAtTray = [&] {
        // The target may also be something that isn't a place in the kitchen, such as a guest. Get
        // then returns null, and the wait goes on.
        auto* place = tutorial && tutorial->IsPanelShown() && tutorial->Target()
                          ? tutorial->Target()->Get<ItemClick>()
                          : nullptr;
        return place && place->action == PlaceAction::Tray;
    };
    ASSERT_TRUE(shift.AdvanceUntil(isPointingAtTray, 30s));
    EXPECT_EQ(shift.Find<Text>("tutorial-text")->CurrentText(), Translate("Tip2"));
}

TEST(Tutorials, TheRingAroundATargetCanBeTapped) {
    DonutLevel shift(2);
    ASSERT_TRUE(shift.AdvanceUntil(
        [] { return TutorialHC::Instance() && TutorialHC::Instance()->IsPanelShown(); }, 5s));
    const auto* veil = shift.Find<Shade>("tutorial/veil");
    EXPECT_GT(veil->drawMargin, 0) << "the highlight should at first be larger than its target, then shrink";
    // The first hole of the veil is the one around the target.
    const Hole hole = veil->holes.front();
    // Remembered before the tap, because a change of step is the proof that the tap was accepted.
    const int step = TutorialHC::Instance()->CurrentStep;
    // 12 units to the right of the hole's edge. If the hole were 100 units wide, this would be 62
    // units from its centre: outside the hole, but still within the ring that the player sees.
    shift.Tap(hole.centre + Vec2{hole.halfSize.x + 12, 0});
    EXPECT_TRUE(shift.AdvanceUntil([&] { return TutorialHC::Instance()->CurrentStep != step; }, 3s));
}

TEST(Tutorials, TapsOnAHighlightedOrderAreIgnored) {
    DonutLevel shift(1);
    auto tutorial = TutorialHC::Instance();
    ASSERT_TRUE(shift.AdvanceUntil([&] { return tutorial->IsPanelShown(); }, 5s));
    // The first panel goes on after a tap anywhere, but not before its reading time is over.
    shift.Advance(ReadingTime);
    shift.Tap(Anywhere);
    ASSERT_TRUE(shift.AdvanceUntil([&] { return tutorial->IsPanelShown() && tutorial->CurrentStep == 1; }, 15s));
    // Step 1 highlights two things, the target and the guest's order, which is the last hole. Both
    // positions are read now, while the panel is still open.
    const Vec2 order = shift.Find<Shade>("tutorial/veil")->holes.back().centre,
               target = tutorial->Target()->CanvasPosition();
    shift.Tap(order);
    EXPECT_TRUE(tutorial->IsPanelShown());
    shift.Tap(target);
    // The panel has to close with the tap itself, since no time passes here apart from the tap's
    // own two steps. This also proves that the tap on the order was ignored because of its place,
    // and not because the panel ignored all taps.
    EXPECT_FALSE(tutorial->IsPanelShown());
}

TEST(Tutorials, GuideAndTextHardlyCoverWhatThePlayerMustSee) {
    for (int restaurant : {1, 3, 5, 8}) {
        Playthrough play({.restaurant = restaurant, .level = FindRestaurant(restaurant)->firstLevel});
        ASSERT_TRUE(play.AdvanceUntil([] { return GameSetting.isStartGame; }, 20s));
        // The returned list isn't compared here. FollowTutorial just brings up one panel after the
        // other, and the callback measures each of them.
        FollowTutorial(play, [&] {
            SCOPED_TRACE("restaurant " + std::to_string(restaurant) + ", step " +
                         std::to_string(TutorialHC::Instance()->CurrentStep));
            // Some of these may be missing at a given step: a panel can have no target and no
            // hand. Such null entries and inactive nodes are skipped below.
            std::vector<Node*> mustStayVisible{TutorialHC::Instance()->Target(), play.Find("chef/body"),
                                               play.Find("tutorial/hint-hand")};
            for (auto& guest : GameSetting.LstCustomerCreate)
                if (guest && guest->StatusObj) mustStayVisible.push_back(&guest->StatusObj->node());
            for (const char* name : {"guide", "tutorial-bubble"})
                for (Node* node : mustStayVisible) {
                    if (!node || !node->IsActive()) continue;
                    // Less than a fifth of the node may be covered. A strict zero would fail where
                    // the corner of the bubble just touches something.
                    EXPECT_LT(CoveredFraction(*play.Find(name), *node), 0.2f)
                        << name << " should hardly cover " << node->name;
                }
        });
    }
}

// The speech bubble avoids guests when it appears, but doesn't move when others walk past.
TEST(Tutorials, TheTextStaysInPlaceWhileThePlayerReads) {
    for (auto [restaurant, level] : {std::pair{1, 1}, {1, 2}, {5, 31}}) {
        Playthrough play({.restaurant = restaurant, .level = level});
        ASSERT_TRUE(play.AdvanceUntil([] { return GameSetting.isStartGame; }, 20s));
        FollowTutorial(play, [&] {
            auto tutorial = TutorialHC::Instance();
            const int step = tutorial->CurrentStep;
            const Vec2 initialPosition = play.Find("tutorial/tutorial-bubble")->position;
            // Compares positions within one step only. When the next panel appears, the bubble may
            // go elsewhere, and that is no fault. A shift of up to one unit is tolerated.
            auto hasMoved = [&] {
                return tutorial && tutorial->IsPanelShown() && tutorial->CurrentStep == step &&
                       (play.Find("tutorial/tutorial-bubble")->position - initialPosition).Length() > 1;
            };
            // Here the timeout is the good result: for 5 seconds at each panel, while guests walk
            // about, the bubble must not have moved.
            EXPECT_FALSE(play.AdvanceUntil(hasMoved, 5s)) << restaurant << "-" << level << ", step " << step;
        });
    }
}

TEST(Tutorials, ThePictureOfAnIngredientShowsTheDishItMakes) {
    for (auto [restaurant, level] : {std::pair{6, 65}, {8, 37}, {5, 37}, {4, 7}}) {
        SCOPED_TRACE(restaurant);
        const std::string key =
            "Tutorial" + std::to_string(FindRestaurant(restaurant)->world) + std::to_string(level);
        auto setUp = [&] {
            Equip(restaurant, level, 1);
            Storage().DeleteKey(key);
        };
        Playthrough play({.restaurant = restaurant, .level = level, .setUp = setUp});
        ASSERT_TRUE(play.AdvanceUntil([] { return GameSetting.isStartGame; }, 20s));
        // `promisedDish` carries the picture of one panel over to the next call. 0 means that the
        // last panel promised none.
        int promisedDish = 0, checkedCount = 0;
        FollowTutorial(play, [&] {
            // By the next panel, the player has added the ingredient, so the dish that was
            // pictured before must be in one of the chef's hands. HandWith returns a negative
            // number if it is in neither.
            if (promisedDish) {
                EXPECT_GE(CharacterObject::Instance()->hands.HandWith(promisedDish), 0)
                    << "the chef should hold dish " << promisedDish;
                ++checkedCount;
            }
            // A dish is promised just where the target is a place that adds an ingredient. For all
            // other targets, and for none, the promise is cleared, or the next panel would be
            // checked against an old picture.
            Node* target = TutorialHC::Instance()->Target();
            auto* place = target ? target->Get<ItemClick>() : nullptr;
            promisedDish = place && place->action == PlaceAction::Add
                               ? play.Find<DishView>("tutorial-dish")->ShownDish()
                               : 0;
        });
        // Without this, the test would pass even if no panel had ever pictured a dish.
        EXPECT_GT(checkedCount, 0);
    }
}

TEST(Tutorials, ATutorialWaitsDuringAPause) {
    DonutLevel shift(1);
    ASSERT_TRUE(shift.AdvanceUntil(
        [] { return TutorialHC::Instance() && TutorialHC::Instance()->IsPanelShown(); }, 5s));
    shift.Advance(ReadingTime);
    // Leaves the first panel, so the pause falls into the middle of the tutorial.
    shift.Tap(Anywhere);
    shift.Advance(0.5s);
    TheInput().Press(Input::Key::Back);
    // Long enough for a tutorial that ignores the pause to get ahead or lose its place.
    shift.Advance(40s);
    SaveScreenshot("pause-in-tutorial");
    shift.Tap("button-resume");
    shift.Advance(1s);
    EXPECT_FALSE(GameSetting.isPauseGame);
    // The first panel was left before the pause, so the list for level 1 must go on with its
    // second entry: 1, 2, 3, 8 and so on.
    EXPECT_EQ(FollowTutorial(shift),
              std::vector(DonutTutorials[0].panels.begin() + 1, DonutTutorials[0].panels.end()));
}

TEST(Tutorials, ShowPaymentsEvenIfCoinsAreNotTheGoal) {
    DonutLevel shift(7);  // its goal is likes
    ASSERT_TRUE(shift.AdvanceUntil([] { return !GameSetting.LstCustomerCreate.empty(); }, 15s));
    // The case without a tutorial has to come first. No time passes between the two, so a bonus
    // that the other case shows would still be on the screen.
    for (bool inTutorial : {false, true}) {
        GameSetting.isInTutorial = inTutorial;
        // Reports a payment directly, so nobody has to be served. The guest from the wait above is
        // needed as the one who pays.
        Emit(LevelEvent::GuestPaid, {.detail = /*coins*/ 12, .guest = GameSetting.LstCustomerCreate[0].Get()});
        EXPECT_EQ(shift.IsShown("coin-bonus"), inTutorial);
    }
}

// When the last guest has gone, the player can use a booster that brings more. If the goal is too far away, no
// tutorial should teach them to waste it.
TEST(Tutorials, TheOfferOfMoreGuestsIsTaughtOnlyIfItCanHelp) {
    for (bool isGoalNear : {false, true}) {
        DonutLevel shift(4);
        GameSetting.GOAL = 10;
        // Goal()->count points to the member of GameSetting that counts towards this level's kind
        // of goal, so the line works whatever the goal is. With a goal of 10, the player lacks
        // either 2 or all 10.
        GameSetting.*Goal()->count = isGoalNear ? 8 : 0;
        // Comes after the counts are set, because it brings the level to its end, where they
        // decide whether the tutorial appears.
        MissGoal();
        ASSERT_TRUE(shift.AdvanceUntil([&] { return shift.IsShown("more-customers"); }, 8s));
        shift.Advance(2s);
        EXPECT_EQ(TutorialHC::Instance() && TutorialHC::Instance()->IsPanelShown(), isGoalNear);
        SaveScreenshot("more-guests");
        if (isGoalNear) {
            shift.Advance(1s);
            // Back skips the tutorial. The offer behind it must stay open, because closing the
            // offer means losing, as the end of this test shows.
            TheInput().Press(Input::Key::Back);
            shift.Advance(1s);
            EXPECT_EQ(TopPopupName(), "more-customers") << "skipping the tutorial should not lose the level";
        }
        shift.Tap("more-customers/button-close");
        EXPECT_TRUE(shift.AdvanceUntil([&] { return shift.IsShown("button-replay"); }, 5s));
        EXPECT_FALSE(Storage().HasKey("TutorialNMC"))
            << "a tutorial that was not completed should come again";
    }
}

// These tutorials fit only the orders for the first star.
TEST(Tutorials, TheFirstLevelsTeachOnlyAtTheFirstStar) {
    // Both levels have a tutorial at the first star, as the table above says, so its absence here
    // is due to the star and not to the level.
    for (int level : {1, 2})
        for (int star : {2, 3}) {
            DonutLevel shift(level, star);
            EXPECT_FALSE(TutorialHC::Instance()) << level << "-" << star;
        }
}

TEST(Tutorials, TheFirstBurntPanStartsATutorial) {
    DonutLevel shift(5);
    // Clears the level's special rule, so that the test depends on the burnt pan alone.
    GameSetting.Condition_Level = NoRule;
    shift.Tap("box-dough");
    // Nobody takes the food out of the pan, so it first cooks and then burns, which starts the
    // tutorial.
    ASSERT_TRUE(shift.AdvanceUntil([] { return static_cast<bool>(TutorialHC::Instance()); }, 45s));
    EXPECT_TRUE(GameSetting.isOnPause);
    // Opens the pause menu over the tutorial and closes it again. Both stop the level, so closing
    // the menu must not end the pause that belongs to the tutorial.
    TheInput().Press(Input::Key::Back);
    shift.Advance(1s);
    shift.Tap("button-resume");
    shift.Advance(1s);
    EXPECT_TRUE(GameSetting.isOnPause) << "the level should not go on behind the tutorial";
    EXPECT_FALSE(shift.Find<Skeleton>("fryer-1")->frozen) << "the burnt pan should keep smoking";
    Vec2 pan = shift.Find("fryer-1")->CanvasPosition();
    shift.Tap(pan);
    // The next tap comes 3 seconds after the first, far slower than a usual double tap.
    shift.Advance(3s);
    EXPECT_FALSE(shift.IsShown("note")) << "no tooltip should repeat what the tutorial says";
    // Throws the burnt food away. A player with slow hands would be caught in the tutorial if this were too late.
    shift.Tap(pan);
    EXPECT_FALSE(TutorialHC::Instance());
    EXPECT_FALSE(GameSetting.isOnPause);
    EXPECT_TRUE(Storage().HasKey("TutorialItemBurn"));
}

TEST(Tutorials, TheLevelDoesNotGoOnBehindThePauseMenu) {
    DonutLevel shift(5);
    GameSetting.Condition_Level = NoRule;
    shift.Tap("box-dough");
    ASSERT_TRUE(shift.AdvanceUntil([] { return static_cast<bool>(TutorialHC::Instance()); }, 45s));
    const Vec2 pan = shift.Find("fryer-1")->CanvasPosition();
    // The first half of the double tap. The second half begins before the menu opens and ends
    // behind it.
    shift.Tap(pan);
    TheInput().Down(pan);
    TheInput().Press(Input::Key::Back);
    shift.Advance(0.1s);
    TheInput().Up(pan);  // throws the burnt food away, which ends the tutorial
    shift.Advance(1s);
    EXPECT_FALSE(TutorialHC::Instance());
    // The tutorial is over, but the menu is still open and has to keep the level stopped on its
    // own. The resume button then has to let it go on at once.
    EXPECT_TRUE(GameSetting.isOnPause);
    shift.Tap("button-resume");
    EXPECT_FALSE(GameSetting.isOnPause);
}

TEST(Tutorials, BurntFoodIsNotExplainedAfterTheLastGuest) {
    DonutLevel shift(5);
    GameSetting.Condition_Level = NoRule;
    ASSERT_TRUE(shift.AdvanceUntil([] { return !GameSetting.LstCustomerCreate.empty(); }, 10s));
    GameManage::Instance()->CusNum_Level = 0;  // no more guests will come
    for (auto& guest : GameSetting.LstCustomerCreate)
        guest->isServe = true;    // despite the name: has been served
    // No step lies between the changes above and this event, so the level has had no chance to end
    // by itself. The tutorial has to notice that there is nobody left to cook for.
    Emit(LevelEvent::FoodBurnt);  // in the same moment
    EXPECT_FALSE(TutorialHC::Instance());
    EXPECT_FALSE(GameSetting.isOnPause);
}

TEST(Hints, AnIdlePlayerIsShownHowToMakeADish) {
    DonutLevel shift(5);
    auto hint = AutoTutorial::Instance();
    ASSERT_TRUE(shift.AdvanceUntil([&] { return hint->Hand() != nullptr; }, 25s));
    Vec2 first = hint->Hand()->CanvasPosition();
    // The tap counts as activity, so the hand must vanish at once. The new wait begins here.
    shift.Tap("trash-bin");
    EXPECT_FALSE(hint->Hand());
    // Shorter than the first limit of 25 seconds, which also had to cover the arrival of a guest.
    ASSERT_TRUE(shift.AdvanceUntil([&] { return hint->Hand() != nullptr; }, 6s));
    EXPECT_NEAR(hint->Hand()->CanvasPosition().x, first.x, 12);
}

// Both pans hold burnt food. No guest leaves in the first levels, so a player who can't empty a pan is stuck.
struct AllBurnt : DonutLevel {
    // The player already knows the tutorial about burnt food.
    AllBurnt() : DonutLevel(4, 1, [] { Storage().SetString("TutorialItemBurn", "Ok"); }) {
        GameSetting.Condition_Level = NoRule;
        // Each tap sends dough to a free pan. The 2 seconds let the chef fill the first one before
        // the second tap.
        for (int pan = 0; pan < 2; ++pan) {
            Tap("box-dough");
            Advance(2s);
        }
        EXPECT_TRUE(AdvanceUntil([&] { return IsBurnt("fryer-1") && IsBurnt("fryer-2"); }, 60s));
    }
    // Juice needs no pan, so a hint could send the player to it and never mention the burnt food.
    // This changes the orders of the guests who are present now; later guests order as usual.
    void OrderDonutsInsteadOfJuice() {
        constexpr int Juice = 1, Donut = 2;
        for (auto& guest : GameSetting.LstCustomerCreate)
            std::ranges::replace(guest->LstIDFoodTemp, Juice, Donut);
    }
    bool IsBurnt(const char* pan) { return Find<ItemClick>(pan)->_clock->IsBurnt(); }
};

TEST(Hints, AHintToEmptyAPanEndsIfARescueSavesTheFood) {
    AllBurnt shift;
    shift.OrderDonutsInsteadOfJuice();
    auto hint = AutoTutorial::Instance();
    ASSERT_TRUE(shift.AdvanceUntil([&] { return hint->Hand() != nullptr; }, 6s));
    // When a booster rescues a lost level, burnt food becomes freshly cooked food.
    for (const char* pan : {"fryer-1", "fryer-2"}) shift.Find<ItemClick>(pan)->_clock->ResetUsingBoost();
    // The player does nothing in this time, so the hand has to go because the pans have changed
    // and not because of a tap.
    shift.Advance(0.5s);
    EXPECT_FALSE(hint->Hand());
}

TEST(Hints, IfAllFoodIsBurntTheHandShowsHowToEmptyAPan) {
    AllBurnt shift;
    auto hint = AutoTutorial::Instance();
    // Neither station can do its work: the box finds no free pan, and a single tap doesn't empty a
    // burnt one.
    for (const char* station : {"box-dough", "fryer-1"}) {
        shift.Tap(station);
        EXPECT_TRUE(shift.AdvanceUntil([&] { return shift.IsShown("note"); }, 3s))
            << "a tooltip should explain why nothing happens";
        // Time for the tooltip to vanish, or the check for the next station would be satisfied by
        // this one.
        shift.Advance(3.5s);
    }
    // Compares only the horizontal position, since the hand may float above or below the place.
    // The caller has to make sure that the hand is shown.
    auto pointsAt = [&](const char* place) {
        return std::abs(hint->Hand()->CanvasPosition().x - shift.Find(place)->CanvasPosition().x) < 40;
    };
    shift.OrderDonutsInsteadOfJuice();
    shift.Tap("trash-bin");  // restarts the wait for a hint
    ASSERT_TRUE(shift.AdvanceUntil([&] { return hint->Hand() != nullptr; }, 6s));
    EXPECT_TRUE(pointsAt("fryer-1"));
    shift.Tap("fryer-1");
    shift.Advance(0.8s);  // a slow double tap
    shift.Tap("fryer-1");
    EXPECT_FALSE(shift.IsBurnt("fryer-1"));
    // Half a second is too short for a new wait: the hint has to move on directly from the emptied
    // pan to the box that fills it again.
    ASSERT_TRUE(shift.AdvanceUntil([&] { return hint->Hand() != nullptr; }, 0.5s))
        << "the hint should go on with the dish";
    EXPECT_TRUE(pointsAt("box-dough"));
    shift.Advance(1s);
    EXPECT_FALSE(shift.IsShown("note")) << "the player should not be told what they have just done";
}

TEST(Hints, CookedFoodIsTakenBeforeTheNextIngredient) {
    constexpr int Burger = 2, FishWithVegetables = 3;
    for (auto [restaurant, dish, pan] : {std::tuple{BurgerTerrace, Burger, "burger-pan-1"},
                                         {SeafoodKitchen, FishWithVegetables, "fish-pan-1"}}) {
        KitchenShift shift(restaurant, FindRestaurant(restaurant)->lastLevel, 1);
        shift.Advance(5s);
        const auto steps = PlacesToTapFor(dish);
        // Stops the test if the list is shorter, because the next line reads its third entry.
        ASSERT_EQ(steps.size(), 4u) << "there should be the box, a wait, the pan and another ingredient";
        EXPECT_EQ(steps[2]->node().name, pan);
    }
}

TEST(Hints, PointAtThePanThatIsFilledNext) {
    constexpr int VioletCake = 2;
    KitchenShift shift(CakeKitchen, FindRestaurant(CakeKitchen)->lastLevel, 1);
    shift.Advance(5s);
    // Each round first asks for the way to the dish and then fills an oven. With both empty, the
    // way leads to oven-1; once the batter is in there, it has to lead to oven-2.
    for (const char* oven : {"oven-1", "oven-2"}) {
        // The first places are the box, a wait and the oven.
        EXPECT_EQ(PlacesToTapFor(VioletCake)[2]->node().name, oven);
        shift.Tap("box-batter-1");
        shift.Advance(2s);
    }
}

TEST(Hints, GoOnWhenTheFoodInAnyPanIsDone) {
    constexpr int Egg = 2;
    KitchenShift shift(BreakfastHouse, 24, 2);
    // Blocks the first pan by hand, so the egg must go into the second one. The hint should then
    // follow the egg and not stay with the first pan.
    ClockManage& firstPan = *shift.Find<ItemClick>("pan-egg-1")->_clock;
    firstPan.isNull = firstPan.isDone = true;  // in use, with burnt food
    ASSERT_TRUE(shift.AdvanceUntil([] { return LeastPatientGuest() != nullptr; }, 20s));
    // Reduces the order to one egg, so no other dish can draw the hint away.
    LeastPatientGuest()->LstIDFoodTemp = {Egg};
    auto hint = AutoTutorial::Instance();
    ASSERT_TRUE(shift.AdvanceUntil([&] { return hint->Hand() != nullptr; }, 6s));
    shift.Tap("box-eggs");
    // The hand comes back when the egg is cooked, which is why this wait is longer than the one
    // before.
    ASSERT_TRUE(shift.AdvanceUntil([&] { return hint->Hand() != nullptr; }, 10s));
    EXPECT_NEAR(hint->Hand()->CanvasPosition().x, shift.Find("pan-egg-2")->CanvasPosition().x, 40);
}

TEST(Hints, ADishOnATrayIsFinishedAndServed) {
    constexpr int Iced = 3, Sprinkled = 4;
    struct Case {
        int onTray;
        std::vector<const char*> stations;
    };
    // A sprinkled donut is finished and just has to be picked up. An iced one also needs sprinkles
    // before it can be served.
    for (auto& [onTray, stations] : {Case{Sprinkled, {"tray-1"}}, Case{Iced, {"tray-1", "box-sprinkles"}}}) {
        SCOPED_TRACE(onTray);
        DonutLevel shift(9);
        auto hint = AutoTutorial::Instance();
        ASSERT_TRUE(shift.AdvanceUntil([] { return LeastPatientGuest() != nullptr; }, 20s));
        // Changes the first dish of the order to the one that the tray leads to, or the hint could
        // start with something else.
        LeastPatientGuest()->LstIDFoodTemp.front() = Sprinkled;
        shift.Find<ItemClick>("tray-1")->SetDish(onTray);
        ASSERT_TRUE(shift.AdvanceUntil([&] { return hint->Hand() != nullptr; }, 6s));
        auto pointsAt = [&](const Node& place) {
            return hint->Hand() && std::abs(hint->Hand()->CanvasPosition().x - place.CanvasPosition().x) < 40;
        };
        // There is no wait between the taps: after each of them, the hand must already be at the
        // next station, and after the last one at the guest.
        for (const char* station : stations) {
            EXPECT_TRUE(pointsAt(*shift.Find(station))) << station;
            shift.Tap(station);
        }
        EXPECT_TRUE(pointsAt(LeastPatientGuest()->node()));
    }
}

TEST(Hints, FoodThatARescueSavedDoesNotAdvanceAHint) {
    constexpr int Lobster = 5;
    KitchenShift shift(SeafoodKitchen, 24, 3);
    shift.Advance(4s);
    GameSetting.Condition_Level = NoRule;
    // Puts one food into a lobster pot and another into a fish pan, so that both can burn and be
    // rescued together.
    for (const char* box : {"box-lobster", "box-fish"}) {
        shift.Tap(box);
        shift.Advance(2s);
    }
    ClockManage* pans[]{shift.Find<ItemClick>("lobster-pot-1")->_clock.Get(),
                        shift.Find<ItemClick>("fish-pan-1")->_clock.Get()};
    ASSERT_TRUE(shift.AdvanceUntil([&] { return pans[0]->IsBurnt() && pans[1]->IsBurnt(); }, 60s));
    auto hint = AutoTutorial::Instance();
    ASSERT_TRUE(shift.AdvanceUntil([] { return LeastPatientGuest() != nullptr; }, 20s));
    // With nothing but lobster on order, the hint concerns the lobster pot.
    for (auto& guest : GameSetting.LstCustomerCreate) std::ranges::fill(guest->LstIDFoodTemp, Lobster);
    ASSERT_TRUE(shift.AdvanceUntil([&] { return hint->Hand() != nullptr; }, 20s));
    for (auto* pan : pans) pan->ResetUsingBoost();  // as a rescue does: the food becomes freshly cooked
    shift.Advance(0.5s);
    // Confirms that the rescue has worked. Otherwise the missing hand could simply mean that the
    // food is still burnt.
    EXPECT_TRUE(pans[0]->IsCooked() && pans[1]->IsCooked());
    EXPECT_FALSE(hint->Hand()) << "the hand should not go on to the next station";
}

// In these levels, guests never leave. They stop being angry when their patience has run out.
TEST(Hints, ImpatientGuestsCalmDownInTheFirstLevels) {
    DonutLevel shift(4);
    // True as soon as the least patient guest has no time left. It is also called while no guest
    // is waiting, hence the first test.
    auto isPatienceUsedUp = [] {
        return LeastPatientGuest() && LeastPatientGuest()->StatusObj->TimeLest->timeTemp <= 0;
    };
    ASSERT_TRUE(shift.AdvanceUntil(isPatienceUsedUp, 120s));
    EXPECT_EQ(LeastPatientGuest()->StatusObj->node().Find("back")->colour, Color::FromHex("#ffffff"))
        << "the order bubble should no longer be red";
}

TEST(Hints, APotThatRefillsDoesNotAdvanceAHint) {
    for (int restaurant : {4, 7}) {
        SCOPED_TRACE(restaurant);
        Playthrough play({.restaurant = restaurant, .level = 25, .setUp = [=] { Equip(restaurant, 25, 1); }});
        auto hint = AutoTutorial::Instance();
        ASSERT_TRUE(play.AdvanceUntil([&] { return hint->Hand() != nullptr; }, 40s));
        DrinkMachine* machine = nullptr;
        // A kitchen can have several drink machines, so the pot is found by the name of its node.
        for (auto* candidate : TheStage().Root().GetAll<DrinkMachine>())
            if (candidate->node().name == "soup-pot") machine = candidate;
        ASSERT_TRUE(machine);
        while (machine->TakeCup()) continue;
        // The pot is empty by now, because the loop above took cups until there were none. The
        // hand's position is noted before the pot refills.
        const Vec2 handPosition = hint->Hand()->CanvasPosition();
        ASSERT_TRUE(play.AdvanceUntil([&] { return machine->FullCup() != nullptr; }, 40s));
        // Gives the hint a few steps to react to the full cup, which it should not do.
        play.Advance(0.1s);
        ASSERT_TRUE(hint->Hand());
        EXPECT_NEAR(hint->Hand()->CanvasPosition().x, handPosition.x, 12);
    }
}

TEST(Hints, TheRecipeCardStaysOutForAWhileOrAsLongAsItIsHeld) {
    DonutLevel shift(4);
    ASSERT_TRUE(shift.AdvanceUntil([] { return LeastPatientGuest() != nullptr; }, 15s));
    Node* card = shift.Find("recipe-card");
    float hiddenX = card->position.x;
    // A point 20 units inside the card's right edge, the part that can be tapped while the card is
    // hidden.
    Vec2 rim = card->CanvasPosition() + Vec2{card->size.x / 2 - 20, 0};
    shift.Tap(rim);
    shift.Advance(1s);
    EXPECT_GT(card->position.x, hiddenX + 150);
    SaveScreenshot("recipe");
    shift.Tap(rim);  // back in
    shift.Advance(0.6s);
    shift.Tap(rim);
    shift.Advance(1.5s);
    // Now a little over 3 seconds have passed since the first tap, but just 1.5 since the last.
    // The time must count from the last.
    EXPECT_GT(card->position.x, hiddenX + 150) << "the timer of the first tap should not hide the card again";
    shift.Advance(3s);
    EXPECT_NEAR(card->position.x, hiddenX, 1);

    // Holds the card for 5 seconds, longer than the 4.5 after which the tapped card was back in
    // its place. So it stays out because of the finger.
    TheInput().Down(rim);
    shift.Advance(5s);
    EXPECT_GT(card->position.x, hiddenX + 150);
    TheInput().Up(rim);
    shift.Advance(1s);
    EXPECT_NEAR(card->position.x, hiddenX, 1);
}

TEST(Hints, TheRecipeCardExplainsTheHardestDishOfAnOrder) {
    constexpr int Juice = 1, Donut = 2, StrawberryDonut = 3;
    DonutLevel shift(4);
    ASSERT_TRUE(shift.AdvanceUntil([] { return LeastPatientGuest() != nullptr; }, 15s));
    // The hardest dish stands in the middle, so a card that simply took the first or the last dish
    // of the order would fail.
    LeastPatientGuest()->ProductID = {Juice, StrawberryDonut, Donut};
    Node* card = shift.Find("recipe-card");
    shift.Tap(card->CanvasPosition() + Vec2{card->size.x / 2 - 20, 0});
    EXPECT_EQ(card->Find("dish")->Get<DishView>()->ShownDish(), StrawberryDonut);
}
