// Behaviour of single stations that no other test covers.
#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "kitchen/DrinkMachine.h"
#include "kitchen/ItemClick.h"
#include "kitchen/Station.h"
#include "level/CustomerObject.h"
#include "level/GuestPlace.h"
#include "level/HeartTimeLest.h"
#include "level/LevelState.h"
#include "platform/sound/Sound.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Language.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/Text.h"
#include "state/Items.h"
#include "state/LevelRules.h"
#include "state/Restaurants.h"
#include "support/KitchenShift.h"
#include "tutorials/Recipes.h"

namespace {
struct At : KitchenShift {
    At(int restaurant, int level, int star = 3) : KitchenShift(restaurant, level, star) { Advance(4s); }
    void Do(const char* station) {
        Tap(station);
        Advance(0.4s);  // a board waits for a second tap
        EXPECT_TRUE(AdvanceUntil([] { return Chef().ListTypePos.empty(); }, 5s));
    }
    static CharacterObject& Chef() { return *CharacterObject::Instance(); }
    static std::array<int, 2>& Hands() { return Chef().hands.dish; }
    int On(const char* place) { return Find<ItemClick>(place)->idFood; }
    bool IsBusy(const char* pan) { return !Find<ItemClick>(pan)->_clock->IsFree(); }
};
using Held = std::array<int, 2>;
}

TEST(Stations, APizzaIsToppedInOrderAndBakedOrThrownAway) {
    At pizza(9, 89);  // a level that allows the bin
    DestroyAllCus();  // so that no guest waits for the pizza
    GameSetting.CountPointNull = 4;
    pizza.Do("box-sauce");
    EXPECT_EQ(pizza.On("board-1"), 0) << "sauce needs dough first";
    pizza.Tap("board-1"), pizza.Do("board-1");
    EXPECT_EQ(GameSetting.Coins_Recycle, 0) << "the board is empty, so nothing is thrown away";
    pizza.Do("box-dough");
    pizza.Do("board-1");
    pizza.Tap("board-1"), pizza.Do("board-1");
    EXPECT_EQ(pizza.On("board-1"), -1) << "plain dough stays on the board";
    pizza.Do("box-sauce"), pizza.Do("box-chili");
    pizza.Tap("board-1"), pizza.Do("board-1");
    EXPECT_EQ(pizza.On("oven-1"), 3);
    EXPECT_EQ(GameSetting.Coins_Recycle, 0) << "with a free oven, a double tap bakes the pizza";
    auto* box = pizza.Find<ItemClick>("board-1");
    while (box->FreePan()) pizza.Do("box-dough"), pizza.Do("box-sauce"), pizza.Do("board-1");
    pizza.Do("box-dough"), pizza.Do("box-sauce");
    pizza.Tap("board-1"), pizza.Do("board-1");
    EXPECT_EQ(pizza.On("board-1"), 0);
    EXPECT_EQ(GameSetting.Coins_Recycle, 3);
    ASSERT_TRUE(pizza.AdvanceUntil([&] { return pizza.Find<ItemClick>("oven-1")->_clock->IsCooked(); }, 20s));
    pizza.Do("oven-1");
    EXPECT_EQ(At::Hands(), (Held{3, 0}));
    EXPECT_FALSE(pizza.IsBusy("oven-1"));
}

TEST(Stations, QuickTapsAreCarriedOutInOrder) {
    At pizza(9, 89);
    pizza.Do("box-dough"), pizza.Do("box-sauce"), pizza.Do("box-chili");
    for (auto* tapped : {"board-1", "box-dough", "box-sauce"}) pizza.Tap(tapped);
    pizza.Do("box-chili");
    EXPECT_EQ(pizza.On("oven-1"), 3);
    EXPECT_EQ(pizza.On("board-1"), 3);
}

TEST(Stations, ADoubleTapDoesNotThrowAwayAPizzaThatAGuestOrdered) {
    At pizza(9, 89);
    pizza.Do("box-dough"), pizza.Do("box-sauce"), pizza.Do("box-chili");
    auto isAwaited = [] {
        return std::ranges::any_of(TheStage().Root().GetAll<GuestPlace>(), [](auto* place) {
            return place->Wants({.dish = {3, 0}});
        });
    };
    ASSERT_TRUE(pizza.AdvanceUntil(isAwaited, 90s));
    pizza.Tap("board-1"), pizza.Do("board-1");
    EXPECT_EQ(pizza.On("oven-1"), 3);
    EXPECT_EQ(GameSetting.Coins_Recycle, 0);
}

TEST(Stations, WhereTheBinIsForbiddenADoubleTapBakesThePizzaAndABurntOneIsExplained) {
    At pizza(9, 77, 1);
    ASSERT_TRUE(Forbids(LEVEL_TYPE::NO_RECYLE));
    pizza.Do("box-dough"), pizza.Do("box-sauce");
    pizza.Tap("board-1"), pizza.Do("board-1");
    EXPECT_EQ(pizza.On("oven-1"), 2);
    EXPECT_FALSE(RuleBroken());
    ASSERT_TRUE(pizza.AdvanceUntil([&] { return pizza.Find<ItemClick>("oven-1")->_clock->IsBurnt(); }, 60s));
    pizza.Do("oven-1");
    ASSERT_TRUE(pizza.AdvanceUntil([&] { return pizza.IsShown("note"); }, 1s));
    EXPECT_EQ(pizza.Find<Text>("note/bubble/words")->VisibleText(), Translate("BurntStays"));
}

TEST(Stations, WhereTheBinIsForbiddenThrowingFoodAwayBreaksTheRule) {
    for (bool burnt : {true, false}) {
        At kitchen(2, 38, 2);
        ASSERT_TRUE(Forbids(LEVEL_TYPE::NO_RECYLE));
        kitchen.Do("box-eggs");
        auto& pan = *kitchen.Find<ItemClick>("pan-egg-1")->_clock;
        ASSERT_TRUE(kitchen.AdvanceUntil([&] { return burnt ? pan.IsBurnt() : pan.IsCooked(); }, 60s));
        if (burnt) kitchen.Tap("pan-egg-1"), kitchen.Tap("pan-egg-1");
        else kitchen.Do("pan-egg-1"), kitchen.Do("trash-bin");
        EXPECT_TRUE(RuleBroken());
        EXPECT_TRUE(pan.IsFree());
    }
}

TEST(Stations, ATapThatDoesNothingPlaysTheRefusalSound) {
    auto isRefused = [](At& kitchen, const char* place) {
        TheSound().TakePlayed();
        kitchen.Do(place);
        return std::ranges::count(TheSound().TakePlayed(), std::string("kitchen/refused")) > 0;
    };
    At pizza(9, 89);
    EXPECT_FALSE(isRefused(pizza, "box-dough"));
    EXPECT_FALSE(isRefused(pizza, "box-sauce"));
    EXPECT_TRUE(isRefused(pizza, "box-mushroom")) << "mushrooms go on only after the chili";
    At donut(1, 9);
    donut.Do("box-dough");
    EXPECT_TRUE(isRefused(donut, "fryer-1")) << "the donut is still frying";
    ASSERT_TRUE(donut.AdvanceUntil([&] { return donut.Find<ItemClick>("fryer-1")->_clock->IsCooked(); }, 20s));
    EXPECT_FALSE(isRefused(donut, "fryer-1"));
    EXPECT_FALSE(isRefused(donut, "fryer-1")) << "a second tap in a row is not refused";
    for (auto* done : {"laying it down", "taking it up"}) EXPECT_FALSE(isRefused(donut, "tray-1")) << done;
}

TEST(Stations, AGuestComplainsWhenTheChefBringsNothing) {
    At donut(1, 9);
    ASSERT_TRUE(donut.AdvanceUntil([] { return NeediestGuest() != nullptr; }, 20s));
    TheSound().TakePlayed();
    donut.Do(NeediestGuest()->Place()->node().name.c_str());
    auto isAnswer = [](const std::string& clip) { return clip.ends_with("_wrong"); };
    EXPECT_EQ(std::ranges::count_if(TheSound().TakePlayed(), isAnswer), 1);
}

TEST(Stations, AGrillCooksOneThingAtATime) {
    At bbq(7, 28);
    for (int i = 0; i < 4; ++i) bbq.Do("box-shrimp");
    bbq.Do("box-meat");
    for (auto* pan : {"meat-1", "meat-2", "meat-3", "meat-4"}) EXPECT_FALSE(bbq.IsBusy(pan)) << pan;
    EXPECT_TRUE(bbq.IsShown("shrimp-1/rests"));
    ASSERT_TRUE(bbq.AdvanceUntil([&] { return bbq.Find<ItemClick>("shrimp-1")->_clock->isComplete; }, 20s));
    bbq.Do("shrimp-1");
    EXPECT_FALSE(bbq.IsShown("shrimp-1/rests"));
}

TEST(Stations, ALockedStationSaysWhatUnlocksItAndNotesDoNotPileUp) {
    At bbq(7, 5, 1);
    for (const char* closed : {"grill-3", "grill-4"}) {
        bbq.Tap(closed);
        ASSERT_TRUE(bbq.IsShown("note")) << closed;
        EXPECT_EQ(bbq.Find<Text>("note/bubble/words")->VisibleText(), Translate("OpensByUpgrade"));
    }
    bbq.Find("note")->Remove();
    EXPECT_FALSE(bbq.Find("note"));
    EXPECT_TRUE(At::Chef().ListTypePos.empty());
    At open(7, 28);
    EXPECT_EQ(TheInput().TopmostAt(open.Find("shrimp-3")->CanvasPosition()),
              open.Find<ItemClick>("shrimp-3"));
}

TEST(Stations, GuestsAtTheBarStandInFrontOfThoseWalkingPast) {
    KitchenShift harbour(4, 28, 1);
    constexpr float LaneAtTheBar = -36;
    const CustomerObject *standing = nullptr, *passing = nullptr;
    auto isPassing = [&] {
        for (auto& guest : GameSetting.LstCustomerCreate)
            for (auto& other : GameSetting.LstCustomerCreate)
                if (guest && other && guest->isOrder && !guest->IsSeated() && other->IsMoving &&
                    other->node().position.y == LaneAtTheBar &&
                    std::abs(guest->node().position.x - other->node().position.x) < 40)
                    standing = guest.Get(), passing = other.Get();
        return passing != nullptr;
    };
    ASSERT_TRUE(harbour.AdvanceUntil(isPassing, 60s));
    harbour.Advance(0.05s);
    EXPECT_EQ(standing->node().layer, passing->node().layer);
    EXPECT_GT(standing->node().order, passing->node().order);
}

TEST(Stations, AJugPoursIntoTheGlassThatWasTaken) {
    At seafood(4, 28);
    Node &jug = *seafood.Find("cola-stand/jug"), &glass = *seafood.Find("cola-stand/cup-1");
    seafood.Advance(20s);  // all glasses are full
    const Vec2 restingPlace = jug.position, size = glass.scale;
    seafood.Do("cola-stand");
    seafood.Advance(0.3s);
    EXPECT_NE(jug.position, restingPlace);
    EXPECT_TRUE(seafood.IsShown("cola-stand/jug/stream"));
    ASSERT_TRUE(seafood.AdvanceUntil([&] { return jug.position == restingPlace; }, 20s));
    seafood.Advance(0.5s);
    EXPECT_EQ(glass.scale, size) << "the glass should keep its size however often it is filled";
}

TEST(Stations, GarnishesGoOntoFishFirst) {
    At grill(6, 88);
    At::Hands() = {9, 2};
    grill.Do("box-onion");
    EXPECT_EQ(At::Hands(), (Held{9, 3}));
    grill.Do("box-onion");
    EXPECT_EQ(At::Hands(), (Held{10, 3}));
}

TEST(Stations, EveryTapOnATrayCounts) {
    At grill(6, 88);
    At::Hands() = {9, 0};
    grill.Tap("hold-tray-1"), grill.Do("hold-tray-1");
    EXPECT_EQ(At::Hands(), (Held{9, 0})) << "the fish should be laid down and taken up again";
}

TEST(Stations, BunAndPattyCombineInEitherOrderAndStayInHand) {
    At burger(3, 68);
    burger.Do("box-buns");
    EXPECT_EQ(At::Hands(), (Held{-2, 0}));
    burger.Do("hold-tray-1");
    EXPECT_EQ(burger.On("hold-tray-1"), 0);
    EXPECT_TRUE(burger.IsShown("note")) << "a note should explain why the bun stays in hand";
    burger.Do("box-patties");
    ASSERT_TRUE(
        burger.AdvanceUntil([&] { return burger.Find<ItemClick>("burger-pan-1")->_clock->IsCooked(); }, 20s));
    burger.Do("burger-pan-1");
    EXPECT_EQ(At::Hands(), (Held{2, 0}));
    At::Hands() = {-1, 0};
    burger.Do("box-buns");
    EXPECT_EQ(At::Hands(), (Held{2, 0}));
}

TEST(Stations, ATakenLoafIsReplacedWithTheNextBatch) {
    At breakfast(2, 38);
    auto* oven = breakfast.Find<DrinkMachine>("oven");
    auto isFull = [&] { return oven->FullCup() != nullptr; };
    ASSERT_TRUE(breakfast.AdvanceUntil(isFull, 20s));
    breakfast.Do("oven");
    breakfast.Do("oven");
    At::Hands() = {};
    breakfast.Do("oven");
    EXPECT_FALSE(isFull());
    EXPECT_TRUE(breakfast.AdvanceUntil(isFull, 20s));
}

TEST(Stations, SoupNeverBurns) {
    At chicken(8, 58);
    chicken.Do("box-vegetable");
    chicken.Advance(25s);
    EXPECT_TRUE(chicken.Find<ItemClick>("soup-pot-1")->_clock->IsCooked());
    chicken.Do("soup-pot-1");
    EXPECT_EQ(At::Hands(), (Held{10, 0}));
}

// The guest in front covers the table behind.
TEST(Stations, OfTwoGuestsBehindEachOtherTheTappedOneIsServed) {
    At grill(6, 88);
    for (int bar : {0, 1}) GameManage::Instance()->Place(bar)->IsLock = true;
    auto *behind = grill.Find<GuestPlace>("guest-2"), *inFront = grill.Find<GuestPlace>("guest-3");
    auto sits = [](GuestPlace* at) { return at->ObjCustomerCurrent && at->ObjCustomerCurrent->isOrder; };
    ASSERT_TRUE(grill.AdvanceUntil([&] { return sits(behind) && sits(inFront); }, 60s));
    grill.Advance(0.5s);
    struct Case {
        const char* description;
        Vec2 place;
        GuestPlace* expected;
    };
    for (auto& [description, place, expected] :
         {Case{"the face behind", {450, 190}, behind},  // seats take turns, so that the chef must walk
          {"the face in front", {490, 40}, inFront},
          {"the table behind", {370, 125}, behind},
          {"the table in front", {390, -50}, inFront},
          {"the order behind", {572, 200}, behind},
          {"the order in front", {582, 30}, inFront}}) {
        ASSERT_TRUE(grill.AdvanceUntil([] { return At::Chef().ListTypePos.empty(); }, 5s));
        grill.Tap(place);
        ASSERT_FALSE(At::Chef().ListTypePos.empty()) << description;
        EXPECT_EQ(At::Chef().ListTypePos.back().place.Get(), expected) << description;
    }
}

TEST(Stations, ATapOnAPlateCountsForItsGuest) {
    for (auto [restaurant, level, bar] : {std::tuple{1, 9, 1}, {7, 28, 1}, {8, 58, 17}, {9, 88, 1}}) {
        KitchenShift shift(restaurant, level, 1);
        GuestPlace* place = GameManage::Instance()->Place(bar);
        auto sits = [&] { return place->ObjCustomerCurrent && place->ObjCustomerCurrent->isOrder; };
        ASSERT_TRUE(shift.AdvanceUntil(sits, 60s));
        shift.Advance(0.5s);
        EXPECT_EQ(TheInput().TopmostAt(place->plate->CanvasPosition()), place) << "restaurant " << restaurant;
    }
}

TEST(Stations, FriesComeFromTheirMachine) {
    At early(3, 45, 1);  // fries come at level 49
    early.Tap("fries-tray");
    EXPECT_TRUE(At::Chef().ListTypePos.empty());
    At late(3, 70);
    EXPECT_TRUE(std::ranges::any_of(StationsFor(8), [](auto* place) { return place && place->station; }))
        << "the recipe card has nothing to show";
    auto* machine = late.Find<DrinkMachine>("fries-machine");
    ASSERT_TRUE(late.AdvanceUntil([&] { return machine->FullCup() != nullptr; }, 20s));
    for (const char* tapped : {"fries-machine", "fries-tray"}) {
        At::Hands() = {};
        late.Do(tapped);
        EXPECT_EQ(At::Hands(), (Held{8, 0})) << tapped;
    }
}

TEST(Stations, ADonutInTheFryerLooksLikeItsUpgradeLevel) {
    std::set<std::string> pictures;
    for (int level : {1, 2, 3}) {
        Playthrough play({.restaurant = 1, .level = 10, .before = [=] {
                              Storage().SetInt(std::string(FindItem(3, 1)->level), level);
                          }});
        pictures.insert(play.Find<Station>("fryer-1")->CookedPicture(0));
    }
    EXPECT_EQ(pictures.size(), 3u);
}

TEST(Stations, NoCakeStaysInTheOvenWhileEveryoneCheers) {
    At cakes(5, 33, 1);
    cakes.Do("box-batter-1");
    ASSERT_TRUE(cakes.AdvanceUntil([&] { return cakes.Find<ItemClick>("oven-1")->_clock->IsCooked(); }, 20s));
    GameManage::Instance()->TestButton(1);
    cakes.Advance(1s);
    EXPECT_FALSE(cakes.IsBusy("oven-1"));
    EXPECT_EQ(cakes.On("oven-1"), 0);
}

TEST(Stations, SoupAndDrinksPlayAllTheirSounds) {
    TheSound().TakePlayed();
    KitchenShift shift(4, FindRestaurant(4)->lastLevel, 1);
    shift.Advance(30s);
    auto heard = TheSound().TakePlayed();
    for (const char* clip : {"soup_start", "soup", "soup_ready", "tap_open", "pour", "tap_close"})
        EXPECT_TRUE(std::ranges::count(heard, std::string("kitchen/") + clip)) << clip;
}
