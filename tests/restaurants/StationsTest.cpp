/*
 * Plays real levels through simulated taps and checks how stations, pans, machines, the chef's
 * hands and the guests respond. A test creates a kitchen, taps places by their node names, lets
 * the level run until a condition holds, and then reads the result from the game's global objects.
 * Chef(), HeldDishes() and GameSetting all refer to the running level, so a kitchen has to exist
 * before they are used. Several tests write to HeldDishes() directly, to start from a situation
 * that would otherwise take many taps. Waits that a later step depends on are asserted, so that a
 * test stops there when its precondition is not met.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <set>
#include <string>
#include <tuple>

#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "kitchen/DrinkMachine.h"
#include "kitchen/ItemClick.h"
#include "kitchen/Station.h"
#include "level/CustomerObject.h"
#include "level/GuestPlace.h"
#include "level/HeartTimeLest.h"
#include "level/LevelState.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/sound/Sound.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/Text.h"
#include "state/Items.h"
#include "state/LevelRules.h"
#include "state/Restaurants.h"
#include "support/KitchenShift.h"
#include "support/RestaurantNumbers.h"
#include "tutorials/Recipes.h"

namespace {
// In the chef's left and right hand. 0: empty; negative numbers are half-finished dishes.
using TwoDishes = std::array<int, 2>;

// Dereferences the singleton unchecked, so a level must be running.
CharacterObject& Chef() { return *CharacterObject::Instance(); }
// Returned by reference, so that tests can fill or empty her hands as well as compare them.
// Assigning changes the dish numbers alone; a test that needs the hands redrawn has to call
// ShowHands().
TwoDishes& HeldDishes() { return Chef().hands.dishes; }
// Looks at the queue of tapped places and not at IsMoving.
bool IsChefIdle() { return Chef().ListTypePos.empty(); }  // she has followed all taps

// Most tests play one of a restaurant's last levels, in which everything is unlocked.
struct OpenKitchen : KitchenShift {
    // The star decides which goal and rules the level is played with. Tests about the ban on
    // throwing food away pass the star for which HasRule(NO_RECYLE) holds.
    OpenKitchen(int restaurant, int level, int star = 3) : KitchenShift(restaurant, level, star) {
        Advance(4s);  // until new food has been introduced
    }
    // The 0.4 seconds pass even if the tap gives the chef nothing to do, so consecutive calls are
    // at least that far apart. A chef who is still busy after 5 more seconds fails the test but
    // doesn't stop it.
    void Use(const char* station) {  // waits until the chef is done there
        Tap(station);
        Advance(0.4s);
        EXPECT_TRUE(AdvanceUntil(IsChefIdle, 5s));
    }
    // There is no wait between the two taps, unlike with two calls of Use. The second tap comes
    // from Use, which then waits for the chef.
    void DoubleTap(const char* station) {
        Tap(station);
        Use(station);
    }
    // Gives 0 for an empty place. The name must exist in the level, as the result of Find is not
    // checked.
    int DishOn(const char* place) { return Find<ItemClick>(place)->idFood; }
    // For places with a clock only, because _clock is null for some places and is dereferenced
    // here without a check.
    bool IsBusy(const char* pan) { return !Find<ItemClick>(pan)->_clock->IsFree(); }
};
}

// Dishes of the pizza kitchen.
static constexpr int Dough = -1, TomatoPizza = 2, ChiliPizza = 3;

TEST(Stations, APizzaIsToppedInOrderAndBakedOrThrownAway) {
    OpenKitchen pizza(PizzaKitchen, 89);  // a level that allows the bin
    DestroyAllCus();                      // so that nobody wants the pizza
    GameSetting.ActiveGuests() = 4;       // the maximum, so no new ones come
    pizza.Use("box-sauce");
    EXPECT_EQ(pizza.DishOn("board-1"), 0) << "sauce should need dough first";
    // A copy, since the board is drawn differently as soon as dough lies on it, and the two
    // drawings are compared below.
    const auto emptyBoard = pizza.Find<Skeleton>("board-1")->Pictures();
    pizza.DoubleTap("board-1");
    EXPECT_EQ(GameSetting.Coins_Recycle, 0) << "nothing should be thrown away from an empty board";
    pizza.Use("box-dough");
    pizza.Use("board-1");
    pizza.DoubleTap("board-1");
    EXPECT_EQ(pizza.DishOn("board-1"), Dough) << "plain dough should stay on the board";
    EXPECT_NE(pizza.Find<Skeleton>("board-1")->Pictures(), emptyBoard);
    // Sauce turns the dough into TomatoPizza, and chili turns that into ChiliPizza, so the number
    // found in the oven shows that both toppings were applied.
    pizza.Use("box-sauce");
    pizza.Use("box-chili");
    pizza.DoubleTap("board-1");
    EXPECT_EQ(pizza.DishOn("oven-1"), ChiliPizza);
    EXPECT_EQ(GameSetting.Coins_Recycle, 0) << "with a free oven, a double tap should bake the pizza";
    // FreePan() is asked again after each pizza, so the loop doesn't depend on how many ovens the
    // level has. The chili pizza stays in oven-1 meanwhile, and the ones added here have no chili.
    auto* board = pizza.Find<ItemClick>("board-1");
    // Bakes pizzas until no oven is free.
    while (board->FreePan())
        for (auto* station : {"box-dough", "box-sauce", "board-1"}) pizza.Use(station);
    pizza.Use("box-dough");
    pizza.Use("box-sauce");
    pizza.DoubleTap("board-1");
    EXPECT_EQ(pizza.DishOn("board-1"), 0) << "without a free oven, a double tap should throw the pizza away";
    // The counter was still 0 after the first pizza went into the oven, and the loop above only
    // bakes, so all 3 coins come from this one pizza.
    EXPECT_EQ(GameSetting.Coins_Recycle, 3) << "throwing away a pizza should cost coins";
    ASSERT_TRUE(pizza.AdvanceUntil([&] { return pizza.Find<ItemClick>("oven-1")->_clock->IsCooked(); }, 20s));
    pizza.Use("oven-1");
    // Chili shows that this is the first pizza and not one of those that filled the other ovens.
    EXPECT_EQ(HeldDishes(), (TwoDishes{ChiliPizza, 0}));
    EXPECT_FALSE(pizza.IsBusy("oven-1"));
}

TEST(Stations, QuickTapsAreCarriedOutInOrder) {
    OpenKitchen pizza(PizzaKitchen, 89);
    for (auto* station : {"box-dough", "box-sauce", "box-chili"}) pizza.Use(station);
    // Nothing waits between these taps, so they queue up while the chef works on the first one. If
    // one got lost, or if the dough came before the board was cleared, the second chili pizza
    // would not be complete on the board at the end.
    for (auto* station : {"board-1", "box-dough", "box-sauce"}) pizza.Tap(station);
    pizza.Use("box-chili");
    EXPECT_EQ(pizza.DishOn("oven-1"), ChiliPizza);
    EXPECT_EQ(pizza.DishOn("board-1"), ChiliPizza);
}

TEST(Stations, ADoubleTapBakesAnOrderedPizza) {
    OpenKitchen pizza(PizzaKitchen, 89);
    for (auto* station : {"box-dough", "box-sauce", "box-chili"}) pizza.Use(station);
    // Asks the places whether they want what a chef with a single chili pizza in her hands would
    // bring.
    auto isOrdered = [] {
        return std::ranges::any_of(TheStage().Root().GetAll<GuestPlace>(), [](auto* place) {
            return place->Wants({.dishes = {ChiliPizza, 0}});
        });
    };
    ASSERT_TRUE(pizza.AdvanceUntil(isOrdered, 90s));
    pizza.DoubleTap("board-1");
    EXPECT_EQ(pizza.DishOn("oven-1"), ChiliPizza);
    EXPECT_EQ(pizza.DishOn("board-1"), 0);
    // Fills the remaining ovens with pizzas without chili, so that the next chili pizza finds none
    // free.
    while (pizza.Find<ItemClick>("board-1")->FreePan())
        for (auto* station : {"box-dough", "box-sauce", "board-1"}) pizza.Use(station);
    for (auto* station : {"box-dough", "box-sauce", "box-chili"}) pizza.Use(station);
    // The order must still be open. Without it, a double tap with no free oven throws the pizza
    // away, as the first test shows.
    ASSERT_TRUE(isOrdered());
    pizza.DoubleTap("board-1");
    EXPECT_EQ(pizza.DishOn("board-1"), ChiliPizza) << "it should wait for an oven";
    EXPECT_EQ(GameSetting.Coins_Recycle, 0);
}

TEST(Stations, ATapOnBurntFoodSaysIfTheBinIsForbidden) {
    OpenKitchen pizza(PizzaKitchen, 79, 1);
    ASSERT_TRUE(HasRule(LEVEL_TYPE::NO_RECYLE));
    pizza.Use("box-dough");
    pizza.Use("box-sauce");
    pizza.DoubleTap("board-1");
    EXPECT_EQ(pizza.DishOn("oven-1"), TomatoPizza);
    EXPECT_FALSE(IsRuleBroken());
    // A reference to the clock itself, so that its time can be followed while the pizza bakes and
    // burns.
    auto& oven = *pizza.Find<ItemClick>("oven-1")->_clock;
    HeldDishes() = {TomatoPizza, TomatoPizza};  // with full hands, the chef can't save the pizza
    // Stops within the last tenth of a second before the pizza burns. With a TimeCook of 5 and a
    // TimeBurnt of 8, for example, that is just after 12.9. The next tap therefore still aims at
    // good food, while the one after it hits burnt food.
    ASSERT_TRUE(pizza.AdvanceUntil([&] { return oven.time > oven.TimeCook + oven.TimeBurnt - 0.1f; }, 60s));
    pizza.Tap("oven-1");
    ASSERT_TRUE(pizza.AdvanceUntil([&] { return oven.IsBurnt(); }, 1s));
    pizza.Use("oven-1");
    EXPECT_FALSE(IsRuleBroken()) << "quick taps that were meant to save food should not throw it away";
    ASSERT_TRUE(pizza.AdvanceUntil([&] { return pizza.IsShown("note"); }, 1s));  // the tooltip
    // Compares with the translated text, so that the test doesn't depend on the wording.
    EXPECT_EQ(pizza.Find<Text>("note/bubble/words")->PlainText(), Translate("BurntStays"));
}

TEST(Stations, ThrowingFoodAwayBreaksTheRuleAgainstIt) {
    // Covers both ways to throw food away: burnt food directly from the pan, and cooked food by
    // carrying it to the bin. Each pass needs a new kitchen, because the rule is already broken at
    // the end of the first one.
    for (bool isBurnt : {true, false}) {
        OpenKitchen kitchen(BreakfastHouse, 38, 2);
        ASSERT_TRUE(HasRule(LEVEL_TYPE::NO_RECYLE));
        kitchen.Use("box-eggs");
        auto& pan = *kitchen.Find<ItemClick>("pan-egg-1")->_clock;
        ASSERT_TRUE(kitchen.AdvanceUntil([&] { return isBurnt ? pan.IsBurnt() : pan.IsCooked(); }, 60s));
        if (isBurnt) {              // a double tap throws burnt food away
            kitchen.Advance(0.6s);  // earlier taps were meant to save it
            kitchen.Tap("pan-egg-1");
            kitchen.Tap("pan-egg-1");
        } else {
            // The egg has to be in her hands before the bin can take it. This also frees the pan,
            // so the same checks fit both cases.
            kitchen.Use("pan-egg-1");
            kitchen.Use("trash-bin");
        }
        EXPECT_TRUE(IsRuleBroken());
        EXPECT_TRUE(pan.IsFree());
    }
}

TEST(Stations, ATapThatComesTooEarlyPlaysTheRefusalSound) {
    // TakePlayedClips() empties the list it returns, so the second call yields just the sounds
    // since this tap. Use waits for the chef, which includes a refusal that comes when she
    // arrives.
    auto isRefused = [](OpenKitchen& kitchen, const char* place) {
        TheSound().TakePlayedClips();  // forgets earlier sounds
        kitchen.Use(place);
        return std::ranges::count(TheSound().TakePlayedClips(), std::string("kitchen/refused")) > 0;
    };
    OpenKitchen pizza(PizzaKitchen, 89);
    EXPECT_FALSE(isRefused(pizza, "box-dough"));
    EXPECT_FALSE(isRefused(pizza, "box-sauce"));
    EXPECT_TRUE(isRefused(pizza, "box-mushroom")) << "mushrooms should go on only after the chili";
    OpenKitchen donut(DonutShop, 9);
    donut.Use("box-dough");
    EXPECT_TRUE(isRefused(donut, "fryer-1")) << "a donut that is still frying should stay in the fryer";
    ASSERT_TRUE(donut.AdvanceUntil([&] { return donut.Find<ItemClick>("fryer-1")->_clock->IsCooked(); }, 20s));
    EXPECT_FALSE(isRefused(donut, "fryer-1"));
    EXPECT_FALSE(isRefused(donut, "fryer-1")) << "a tap on the empty fryer should not be refused";
    // The donut from the fryer is still in her hand, so the first tap puts it on the tray and the
    // second takes it back.
    for (auto* action : {"putting it down", "picking it up"})
        EXPECT_FALSE(isRefused(donut, "tray-1")) << action;
}

TEST(Stations, AGuestComplainsWhenTheChefBringsNothing) {
    OpenKitchen donut(DonutShop, 9);
    // There is no guest at first, and LeastPatientGuest() is null until one can be served. The
    // next lines dereference it.
    ASSERT_TRUE(donut.AdvanceUntil([] { return LeastPatientGuest() != nullptr; }, 20s));
    TheSound().TakePlayedClips();
    donut.Use(LeastPatientGuest()->Place()->node().name.c_str());
    // Compares the end of the name alone, so that the complaint counts whatever the clip name
    // begins with. Exactly one is expected, so a complaint played twice fails too.
    auto isComplaint = [](const std::string& clip) { return clip.ends_with("_wrong"); };
    EXPECT_EQ(std::ranges::count_if(TheSound().TakePlayedClips(), isComplaint), 1);
}

TEST(Stations, AClockReachesItsFullSizeAlthoughItsStationIsTapped) {
    OpenKitchen kitchen(CakeKitchen, 60);
    auto& clock = *kitchen.Find<ItemClick>("juice-machine")->_clock;
    kitchen.Tap("juice-machine");
    ASSERT_TRUE(kitchen.AdvanceUntil([&] { return clock.node().IsActive(); }, 5s));
    // A tap that interrupted the growth would leave the clock smaller than its full scale of 1,
    // which the check a second later would notice.
    kitchen.Tap("juice-machine");  // the clock is still growing
    kitchen.Advance(1s);
    EXPECT_EQ(clock.node().scale, (Vec2{1, 1}));
}

// A grill has two halves, one for shrimps and one for meat.
TEST(Stations, AGrillCooksOneKindOfFoodAtATime) {
    OpenKitchen bbq(BbqGarden, 28);
    // Four shrimps occupy the shrimp halves of all four grills, so the meat finds no grill that it
    // may use.
    for (int i = 0; i < 4; ++i) bbq.Use("box-shrimp");
    bbq.Use("box-meat");
    for (auto* pan : {"meat-1", "meat-2", "meat-3", "meat-4"}) EXPECT_FALSE(bbq.IsBusy(pan)) << pan;
    EXPECT_TRUE(bbq.IsShown("shrimp-1/rests"));  // covers the meat half, which can't be used now
    ASSERT_TRUE(bbq.AdvanceUntil([&] { return bbq.Find<ItemClick>("shrimp-1")->_clock->IsCooked(); }, 20s));
    bbq.Use("shrimp-1");
    EXPECT_FALSE(bbq.IsShown("shrimp-1/rests"));
}

TEST(Stations, BurntFoodThatBlocksTheOtherHalfOfAGrillIsExplained) {
    OpenKitchen bbq(BbqGarden, 28);
    // One piece of meat on each of the four grills leaves no grill for shrimps. Once it has burnt,
    // it stays there until someone clears it.
    for (int i = 0; i < 4; ++i) bbq.Use("box-meat");
    ASSERT_TRUE(bbq.AdvanceUntil([&] { return bbq.Find<ItemClick>("meat-4")->IsBurnt(); }, 60s));
    bbq.Use("box-shrimp");
    ASSERT_TRUE(bbq.AdvanceUntil([&] { return bbq.IsShown("note"); }, 2s));
    EXPECT_EQ(bbq.Find<Text>("note/bubble/words")->PlainText(), Translate("Tus17"));
}

TEST(Stations, ALockedStationSaysWhatUnlocksIt) {
    OpenKitchen bbq(BbqGarden, 5, 1);
    for (const char* locked : {"grill-3", "grill-4"}) {
        // The tooltip is expected at once, without any time passing. In the second pass, the one
        // from the first pass is still open.
        bbq.Tap(locked);
        ASSERT_TRUE(bbq.IsShown("note")) << locked;
        EXPECT_EQ(bbq.Find<Text>("note/bubble/words")->PlainText(), Translate("OpensByUpgrade"));
    }
    // Two grills were tapped, so if the second tooltip had not replaced the first, one would be
    // left after this.
    bbq.Find("note")->Remove();
    EXPECT_FALSE(bbq.Find("note")) << "only one tooltip should be open at a time";
    // A tap on a locked station must not send the chef there.
    EXPECT_TRUE(IsChefIdle());
    OpenKitchen upgraded(BbqGarden, 28);  // here the grills are unlocked, and taps reach their halves
    EXPECT_EQ(TheInput().TopmostTargetAt(upgraded.Find("shrimp-3")->CanvasPosition()),
              upgraded.Find<ItemClick>("shrimp-3"));
}

TEST(Stations, GuestsAtTheBarStandInFrontOfPassingGuests) {
    KitchenShift seafood(SeafoodKitchen, 28, 1);
    // This is row 5 of the walking grid, whose rows start at -396 and are 72 apart: -396 + 5 * 72
    // = -36.
    constexpr float LaneAtTheBar = -36;  // y position of guests who walk past the bar
    const CustomerObject *standing = nullptr, *passing = nullptr;
    // Looks for a guest who has ordered at the bar and another who walks past less than 40 units
    // to the side. The exact comparison of y leaves out guests who are changing rows. If several
    // pairs match, the last one is kept.
    auto doGuestsOverlap = [&] {
        for (auto& guest : GameSetting.LstCustomerCreate)
            for (auto& other : GameSetting.LstCustomerCreate)
                if (guest && other && guest->isOrder && !guest->IsSeated() && other->IsMoving &&
                    other->node().position.y == LaneAtTheBar &&
                    std::abs(guest->node().position.x - other->node().position.x) < 40) {
                    standing = guest.Get();
                    passing = other.Get();
                }
        return passing != nullptr;
    };
    ASSERT_TRUE(seafood.AdvanceUntil(doGuestsOverlap, 60s));
    seafood.Advance(0.05s);
    // Orders can only be compared within one layer, so this has to hold for the next check to mean
    // anything.
    EXPECT_EQ(standing->node().layer, passing->node().layer);
    EXPECT_GT(standing->node().order, passing->node().order);
}

TEST(Stations, AJugRefillsEmptyGlasses) {
    OpenKitchen seafood(SeafoodKitchen, 28);
    Node &jug = *seafood.Find("cola-stand/jug"), &glass = *seafood.Find("cola-stand/cup-1");
    seafood.Advance(20s);  // all glasses are full
    // Copies, because jug and glass are references to nodes that move and change size during the
    // refill.
    const Vec2 restingPosition = jug.position, size = glass.scale;
    seafood.Use("cola-stand");
    seafood.Advance(0.3s);
    EXPECT_NE(jug.position, restingPosition);
    EXPECT_TRUE(seafood.IsShown("cola-stand/jug/stream"));
    // The comparison is exact: the jug has to return to precisely where it stood, or small offsets
    // could add up over many refills.
    ASSERT_TRUE(seafood.AdvanceUntil([&] { return jug.position == restingPosition; }, 20s));
    seafood.Advance(0.5s);
    EXPECT_EQ(glass.scale, size) << "the glass should keep its size however often it is filled";
}

TEST(Stations, SideDishesGoWithFishFirst) {
    constexpr int Fish = 2, FishWithOnions = 3, Beef = 9, BeefWithOnions = 10;
    OpenKitchen grill(GrillKitchen, 88);
    // The beef is in the first hand on purpose. A search that simply went from hand to hand would
    // put the onions on the beef first.
    HeldDishes() = {Beef, Fish};
    grill.Use("box-onion");
    EXPECT_EQ(HeldDishes(), (TwoDishes{Beef, FishWithOnions}));
    grill.Use("box-onion");
    EXPECT_EQ(HeldDishes(), (TwoDishes{BeefWithOnions, FishWithOnions}));
}

TEST(Stations, EveryTapOnATrayCounts) {
    constexpr int Beef = 9;
    OpenKitchen grill(GrillKitchen, 88);
    HeldDishes() = {Beef, 0};
    // The first tap puts the beef on the tray and the second takes it back. If the second were
    // lost, her hands would be empty.
    grill.DoubleTap("hold-tray-1");
    EXPECT_EQ(HeldDishes(), (TwoDishes{Beef, 0})) << "the beef should be put down and picked up again";
}

TEST(Stations, BunAndPattyCombineInEitherOrder) {
    constexpr int Patty = -1, Bun = -2, Burger = 2;
    OpenKitchen burger(BurgerTerrace, 68);
    burger.Use("box-buns");
    EXPECT_EQ(HeldDishes(), (TwoDishes{Bun, 0}));
    burger.Use("hold-tray-1");
    EXPECT_EQ(burger.DishOn("hold-tray-1"), 0);
    EXPECT_TRUE(burger.IsShown("note")) << "a tooltip should explain why the bun stays in her hand";
    burger.Use("box-patties");
    ASSERT_TRUE(
        burger.AdvanceUntil([&] { return burger.Find<ItemClick>("burger-pan-1")->_clock->IsCooked(); }, 20s));
    // The bun is still in her hand, so the patty joins it there as a finished burger and leaves
    // the other hand empty.
    burger.Use("burger-pan-1");
    EXPECT_EQ(HeldDishes(), (TwoDishes{Burger, 0}));
    // Now the reverse order: she holds the patty first and then takes a bun.
    HeldDishes() = {Patty, 0};
    burger.Use("box-buns");
    EXPECT_EQ(HeldDishes(), (TwoDishes{Burger, 0}));
}

TEST(Stations, TheOvenReplacesCroissantsThatWereTaken) {
    OpenKitchen breakfast(BreakfastHouse, 38);
    auto* oven = breakfast.Find<DrinkMachine>("oven");
    // FullCup() returns null when the machine has nothing ready to take.
    auto hasCroissants = [&] { return oven->FullCup() != nullptr; };
    ASSERT_TRUE(breakfast.AdvanceUntil(hasCroissants, 20s));
    // The oven holds three croissants, but the chef can carry only two.
    breakfast.Use("oven");
    breakfast.Use("oven");
    EXPECT_FALSE(breakfast.IsShown("chef/full"));
    breakfast.Use("oven");
    EXPECT_TRUE(breakfast.IsShown("chef/full")) << "a sign should say that her hands are full";
    // The refused third tap took nothing, so one of the three croissants is still in the oven.
    // Emptying her hands lets the next tap take it, after which the oven must be empty.
    HeldDishes() = {};
    breakfast.Use("oven");
    EXPECT_FALSE(hasCroissants());
    HeldDishes() = {};
    breakfast.Use("oven");
    EXPECT_EQ(HeldDishes(), TwoDishes{}) << "an empty oven should give nothing";
    EXPECT_TRUE(breakfast.AdvanceUntil(hasCroissants, 20s));
}

TEST(Stations, DishesLeaveAMachineWhereTheyAreDrawn) {
    struct {
        int restaurant, level;
        const char *machine, *place;
        bool isInCup;  // or else on the tray that the player taps
    } cases[]{{BreakfastHouse, 38, "oven", "oven", true},
              {BurgerTerrace, 68, "fries-machine", "fries-tray", false}};
    for (auto& [restaurant, level, machineName, placeName, isInCup] : cases) {
        OpenKitchen kitchen(restaurant, level);
        auto* machine = kitchen.Find<DrinkMachine>(machineName);
        ASSERT_TRUE(kitchen.AdvanceUntil([&] { return machine->FullCup() != nullptr; }, 20s)) << machineName;
        const Node& source = isInCup ? *machine->FullCup() : kitchen.Find<ItemClick>(placeName)->node();
        // Measured before the tap, because the cup is no longer full once the dish has been taken.
        const Vec2 start = source.ToCanvas() * source.Bounds().Centre();
        kitchen.Tap(placeName);
        // Stops as soon as the dish counts as held, while it is still close to where its movement
        // began. Later it would be in her hand, and the distance would say nothing about the
        // start.
        ASSERT_TRUE(kitchen.AdvanceUntil([] { return HeldDishes()[0] != 0; }, 5s)) << machineName;
        constexpr float FirstStep = 40;  // the dish may have moved that far
        EXPECT_LT((Chef().hands.positions[0] - start).Length(), FirstStep) << machineName;
    }
}

TEST(Stations, DishesSwingAcrossWhenTheChefTurnsRound) {
    constexpr int Burger = 2;
    OpenKitchen kitchen(BurgerTerrace, 68);
    // Relative to the chef, so that her walking doesn't count and just the swing of her hands is
    // measured.
    auto fromChef = [](size_t hand) { return Chef().hands.positions[hand] - Chef().node().CanvasPosition(); };
    const auto* body = kitchen.Find<Skeleton>("chef/body");
    // The targets alternate between the two sides, and each walk starts where the last one ended,
    // so she has to turn round every time. Changing their order could remove a turn. The last two
    // walks repeat this with one dish.
    struct {
        const char* place;
        TwoDishes held;
    } walks[]{
        {"bar-1", {Burger, Burger}}, {"seat-3", {Burger, Burger}}, {"bar-1", {Burger}}, {"seat-3", {Burger}}};
    for (auto& [place, held] : walks) {
        HeldDishes() = held;
        // Writing to HeldDishes() doesn't update the picture by itself.
        Chef().ShowHands();
        kitchen.Advance(1s);
        const bool wasMirrored = body->IsMirrored();
        Chef().SendChef({kitchen.Find<ItemClick>(place)->index, {}});
        // 120 frames of a sixtieth of a second make 2 seconds for the walk and the turn.
        for (int frame = 0; frame < 120; ++frame) {
            const std::array before{fromChef(0), fromChef(1)};
            kitchen.Advance(1s / 60.0);
            // Hands that swapped sides within one frame would jump by about 140, far more than
            // this limit.
            constexpr float LongestStep = 50;  // her hands are about 140 apart
            for (size_t hand : {0, 1})
                EXPECT_LT((fromChef(hand) - before[hand]).Length(), LongestStep) << place;
        }
        EXPECT_NE(body->IsMirrored(), wasMirrored) << place;
    }
}

TEST(Stations, NewIceCreamFollowsWhenOneIsTaken) {
    OpenKitchen pizza(PizzaKitchen, 89);
    auto hasIceCream = [&] { return pizza.DishOn("cone-1") != 0; };
    ASSERT_TRUE(pizza.AdvanceUntil(hasIceCream, 20s));
    pizza.Use("box-chocolate");
    pizza.Use("cone-1");
    // Checked before more time passes, so that the new ice cream can't hide that the old one was
    // taken. The next one has to appear without another tap.
    EXPECT_FALSE(hasIceCream());
    EXPECT_TRUE(pizza.AdvanceUntil(hasIceCream, 20s));
}

TEST(Stations, SoupNeverBurns) {
    constexpr int VegetableSoup = 10;
    OpenKitchen chicken(ChickenKitchen, 58);
    chicken.Use("box-vegetable");
    // Other tests here allow 60 seconds for food to burn. After the same time, the soup must still
    // count as cooked and be fit to serve.
    chicken.Advance(60s);
    EXPECT_TRUE(chicken.Find<ItemClick>("soup-pot-1")->_clock->IsCooked());
    chicken.Use("soup-pot-1");
    EXPECT_EQ(HeldDishes(), (TwoDishes{VegetableSoup, 0}));
}

// The guest in front covers a part of the table behind.
TEST(Stations, TapsReachTheIntendedGuestWhereTwoOverlap) {
    OpenKitchen grill(GrillKitchen, 88);
    // The places at the bar are closed, so that guests take the tables.
    for (int place : {0, 1}) GameManage::Instance()->Place(place)->IsLock = true;
    auto *behind = grill.Find<GuestPlace>("guest-2"), *inFront = grill.Find<GuestPlace>("guest-3");
    // A guest who is assigned to a place but hasn't ordered yet doesn't count, as the cases below
    // also tap on the orders.
    auto hasGuest = [](GuestPlace* seat) {
        return seat->ObjCustomerCurrent && seat->ObjCustomerCurrent->isOrder;
    };
    ASSERT_TRUE(grill.AdvanceUntil([&] { return hasGuest(behind) && hasGuest(inFront); }, 60s));
    grill.Advance(0.5s);
    struct Case {
        const char* description;
        Vec2 position;
        GuestPlace* expected;
    };
    for (auto& [description, position, expected] :
         // The seats alternate, so that the chef has to walk each time.
         {Case{"the face behind", {450, 190}, behind},
          {"the face in front", {490, 40}, inFront},
          {"the table behind", {370, 125}, behind},
          {"the table in front", {390, -50}, inFront},
          {"the order behind", {572, 200}, behind},
          {"the order in front", {582, 30}, inFront}}) {
        // The queue must be empty before the tap, so that its last entry can only come from this
        // tap.
        ASSERT_TRUE(grill.AdvanceUntil(IsChefIdle, 5s));
        grill.Tap(position);
        // Has to be an assertion that stops the test, because back() is undefined for an empty
        // queue.
        ASSERT_FALSE(IsChefIdle()) << description;
        EXPECT_EQ(Chef().ListTypePos.back().place.Get(), expected) << description;
    }
}

TEST(Stations, ATapOnAPlateCountsForItsGuest) {
    // The last column is a place at the bar, as an index in LstItemClick.
    for (auto [restaurant, level, placeIndex] :
         {std::tuple{DonutShop, 9, 1}, {BbqGarden, 28, 1}, {ChickenKitchen, 58, 17}, {PizzaKitchen, 88, 1}}) {
        KitchenShift shift(restaurant, level, 1);
        GuestPlace* place = GameManage::Instance()->Place(placeIndex);
        auto hasGuest = [&] { return place->ObjCustomerCurrent && place->ObjCustomerCurrent->isOrder; };
        ASSERT_TRUE(shift.AdvanceUntil(hasGuest, 60s));
        shift.Advance(0.5s);
        // The place itself must receive the tap, although the plate is a node of its own.
        EXPECT_EQ(TheInput().TopmostTargetAt(place->plate->CanvasPosition()), place)
            << "restaurant " << restaurant;
    }
}

TEST(Stations, FriesComeFromTheirMachine) {
    constexpr int Fries = 8;
    OpenKitchen early(BurgerTerrace, 45, 1);  // fries are unlocked at level 49
    early.Tap("fries-tray");
    EXPECT_TRUE(IsChefIdle());
    OpenKitchen late(BurgerTerrace, 70);
    // The list can contain null, which stands for waiting until a pan is done.
    EXPECT_TRUE(std::ranges::any_of(PlacesToTapFor(Fries), [](auto* place) { return place && place->station; }))
        << "the recipe card should have a station to show";
    auto* machine = late.Find<DrinkMachine>("fries-machine");
    ASSERT_TRUE(late.AdvanceUntil([&] { return machine->FullCup() != nullptr; }, 20s));
    // The machine and its tray must both hand out fries. Her hands are emptied each time, so that
    // the fries land in the first one.
    for (const char* place : {"fries-machine", "fries-tray"}) {
        HeldDishes() = {};
        late.Use(place);
        EXPECT_EQ(HeldDishes(), (TwoDishes{Fries, 0})) << place;
    }
}

TEST(Stations, ADonutInTheFryerShowsItsUpgradeLevel) {
    constexpr int Donut = 3;  // its number in the upgrade table
    std::set<std::string> pictures;
    for (int upgradeLevel : {1, 2, 3}) {
        // The upgrade level is stored under the item's own key, and a new game is played for each
        // level.
        Playthrough play({.restaurant = DonutShop, .level = 10, .setUp = [=] {
                              Storage().SetInt(std::string(FindItem(Donut, DonutShop)->levelKey), upgradeLevel);
                          }});
        pictures.insert(play.Find<Station>("fryer-1")->CookedPicture(/*dishId=*/0));  // the dish doesn't matter
    }
    // A set keeps equal names once, so 3 entries mean that no two upgrade levels share a picture.
    EXPECT_EQ(pictures.size(), 3u);
}

TEST(Stations, TheOvenIsEmptiedWhenTheLevelIsWon) {
    OpenKitchen cakes(CakeKitchen, 33, 1);
    cakes.Use("box-batter-1");
    ASSERT_TRUE(cakes.AdvanceUntil([&] { return cakes.Find<ItemClick>("oven-1")->_clock->IsCooked(); }, 20s));
    GameManage::Instance()->TestButton(1);  // wins
    cakes.Advance(1s);
    // The clock and the dish number are separate, so both have to be reset.
    EXPECT_FALSE(cakes.IsBusy("oven-1"));
    EXPECT_EQ(cakes.DishOn("oven-1"), 0);
}

TEST(Stations, SoupAndDrinksPlayAllTheirSounds) {
    // Cleared before the level is created, so that sounds from its very start are included.
    TheSound().TakePlayedClips();
    KitchenShift shift(SeafoodKitchen, FindRestaurant(SeafoodKitchen)->lastLevel, 1);
    shift.Advance(30s);
    // Taken once and kept, because taking the clips empties the list and each name below is
    // searched for in all of them. Nothing was tapped, so the machines made these sounds by
    // themselves.
    auto played = TheSound().TakePlayedClips();
    for (const char* clip : {"soup_start", "soup", "soup_ready", "tap_open", "pour", "tap_close"})
        EXPECT_TRUE(std::ranges::count(played, std::string("kitchen/") + clip)) << clip;
}
