// What players see and hear while they cook. Most other tests check only what the game calculates.
#include <gtest/gtest.h>

#include <algorithm>
#include <set>
#include <string>
#include <utility>

#include "chef/CharacterObject.h"
#include "kitchen/DishView.h"
#include "kitchen/Hands.h"
#include "level/CustomerObject.h"
#include "level/Meal.h"
#include "level/StatusObject.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/sound/Sound.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/ProgressBar.h"
#include "state/GameSetting.h"
#include "state/LevelEvents.h"
#include "support/KitchenBot.h"
#include "support/KitchenShift.h"
#include "support/RestaurantNumbers.h"
#include "support/RunningLevel.h"

namespace {
// Runs levels in simulated time and compares what is on the stage, such as pictures, texts, bars
// and played clips, with the state that the game keeps. A test acts by tapping, by handing dishes
// to a guest or by writing to GameSetting, then lets time pass with Advance or AdvanceUntil before
// it looks at the nodes. FirstOrder does the shared groundwork for the tests that need a guest
// with a known order. TakePlayedClips hands over the clips and forgets them, so it has to be
// called before the action whose sounds are counted.
constexpr int Juice = 1, Donut = 2;

// The first guest has ordered a juice and a donut. The goal of the level is coins.
struct FirstOrder : RunningLevel {
    FirstOrder() : RunningLevel(4) {
        // The running level creates the guest, so front() is valid only after this wait. The
        // ASSERT macros of GoogleTest contain a return and don't compile in a constructor, hence
        // EXPECT.
        EXPECT_TRUE(AdvanceUntil([] { return !GameSetting.LstCustomerCreate.empty(); }, 1s));
        guest = GameSetting.LstCustomerCreate.front();
        // Replaces the order while the guest is still on the way in, before isOrder becomes true.
        // Both lists get the same dishes in the same order, which is why the bubble has the juice
        // in place 1 and the donut in place 2.
        guest->ProductID = guest->LstIDFoodTemp = {Juice, Donut};
        EXPECT_TRUE(AdvanceUntil([this] { return guest->isOrder; }, 20s));
    }
    // Hands the dish over directly, so the chef needs neither to cook nor to walk. The Hands
    // object lives only for this call, and whatever the guest doesn't take is gone with it.
    void Serve(int dish) {
        Hands hands{.dishes = {dish}};
        guest->TakeDishes(hands);
    }
    Ref<CustomerObject> guest;
};
}  // namespace

TEST(KitchenDisplay, TheBubbleShowsPatienceAndWhatIsServed) {
    FirstOrder play;
    EXPECT_EQ(play.Find<DishView>("bubble/dish1")->ShownDish(), Juice);
    EXPECT_EQ(play.Find<DishView>("bubble/dish2")->ShownDish(), Donut);
    // The height of the filling stands for the patience left, so a later, smaller height means
    // that the guest has become less patient.
    const float patience = play.Find("bubble/filling")->size.y;
    play.Advance(2s);
    EXPECT_LT(play.Find("bubble/filling")->size.y, patience);
    // The second dish of the order comes first. A tick at place 2 and none at place 1 proves that
    // the tick follows the dish and not the number of dishes served.
    play.Serve(Donut);
    EXPECT_TRUE(play.AdvanceUntil([&] { return play.IsShown("bubble/tick2"); }, 1s));
    EXPECT_FALSE(play.IsShown("bubble/tick1"));
    EXPECT_EQ(play.guest->meal->node().GetAll<DishView>().front()->ShownDish(), Donut);  // on the plate
    play.Serve(Juice);
    play.Advance(2s);
    EXPECT_FALSE(play.guest->StatusObj->node().IsActive()) << "it should not hang over a guest who eats";
}

TEST(KitchenDisplay, AServedGuestThanksAndPays) {
    FirstOrder play;
    TheSound().TakePlayedClips();  // forgets earlier sounds
    for (int dish : {Juice, Donut}) play.Serve(dish);
    ASSERT_TRUE(play.AdvanceUntil([&] { return play.IsShown("coin-bonus"); }, 3s));
    // This guest is the first to pay, so the coins of the whole level equal this one payment.
    EXPECT_EQ(play.TextOf("coin-bonus/number"), "+" + std::to_string(GameSetting.Current_Coins));
    auto isThanks = [](const std::string& clip) { return clip.ends_with("_thanks"); };
    // Two dishes were served, but the guest should give thanks once for the order and not once per
    // dish.
    EXPECT_EQ(std::ranges::count_if(TheSound().TakePlayedClips(), isThanks), 1);
    EXPECT_TRUE(play.AdvanceUntil([&] { return play.Find<ProgressBar>("top-bar/goal")->Value() > 0; }, 3s));
}

TEST(KitchenDisplay, TheClockOfAComboRunsDown) {
    FirstOrder play;
    play.Serve(Juice);
    // A short step, because the clock starts to run down at once and has to be above 0.9 below.
    play.Advance(0.1s);
    EXPECT_EQ(play.TextOf("combo-count"), "x1");
    auto& clock = *play.Find<ProgressBar>("top-bar/combo");
    EXPECT_GT(clock.Value(), 0.9f);
    EXPECT_TRUE(play.AdvanceUntil([&] { return clock.Value() < 0.5f; }, 10s));
    EXPECT_TRUE(play.AdvanceUntil([&] { return !clock.node().IsActive(); }, 10s));
}

// The jingles for three and four dishes together would be the loudest sound of the level.
TEST(KitchenDisplay, OfDishesServedTogetherOnlyTheLastNumberIsHeard) {
    FirstOrder play;
    // Raises the combo to 2 without touching the order of the guest. The two dishes served below
    // then count as 3 and 4.
    for (int dish = 0; dish < 2; ++dish) Emit(LevelEvent::DishServed, {.guest = play.guest.Get()});
    TheSound().TakePlayedClips();  // forgets earlier sounds
    Hands hands{.dishes = {Juice, Donut}};
    play.guest->TakeDishes(hands);
    play.Advance(0.5s);
    EXPECT_EQ(play.TextOf("combo-cheer/number"), "x4");
    const auto played = TheSound().TakePlayedClips();
    EXPECT_EQ(std::ranges::count(played, "rewards/combo3"), 0);
    EXPECT_EQ(std::ranges::count(played, "rewards/combo4"), 1);
}

TEST(KitchenDisplay, CountsGuestsWhoComeIn) {
    RunningLevel play(4);
    EXPECT_EQ(play.TextOf("guests-left"), "8");
    EXPECT_TRUE(play.AdvanceUntil([&] { return play.TextOf("guests-left") == "5"; }, 40s));
}

TEST(KitchenDisplay, TheStopwatchTicksInTheLastSeconds) {
    RunningLevel play(9);  // a timed level
    // SecondsLeft returns a reference, so the test can shorten the level. Starting at 8 also
    // covers seconds in which the stopwatch must not tick yet.
    GameSetting.SecondsLeft() = 8;
    const Node& stopwatch = *play.Find("time-picture");
    const float restScale = stopwatch.scale.x;
    std::set<int> ticks;  // the seconds left when it grew
    play.AdvanceUntil(
        [&] {
            // The condition is also a probe that looks at the stopwatch whenever AdvanceUntil
            // asks. The set keeps each second once, however often the picture is found enlarged
            // within it.
            if (stopwatch.scale.x > 1.2f * restScale) ticks.insert(GameSetting.SecondsLeft());
            return GameSetting.SecondsLeft() == 0;
        },
        10s);
    EXPECT_EQ(ticks, (std::set{1, 2, 3, 4, 5, 6}));
}

TEST(KitchenDisplay, EverybodyFacesWhereTheyWalk) {
    RunningLevel play;
    ASSERT_TRUE(play.AdvanceUntil([] { return !GameSetting.LstCustomerCreate.empty(); }, 1s));
    // Sends the chef off while the guest is still walking in, so both figures are moving during
    // the checks.
    play.Tap("juice-machine");
    Node &chef = *play.Find("chef"), &guest = GameSetting.LstCustomerCreate.front()->node();
    for (auto [figure, clip] : {std::pair{&chef, "run"}, {&guest, "walk"}}) {
        const float x = figure->position.x;
        play.Advance(0.1s);
        const auto& body = *figure->Find("body")->Get<Skeleton>();
        EXPECT_EQ(body.CurrentClip(), clip);
        // A figure whose x has become smaller has moved to the left and must be mirrored. The
        // comparison uses the real movement, so it holds wherever the two start.
        EXPECT_EQ(body.IsMirrored(), figure->position.x < x) << clip;
    }
}

TEST(KitchenDisplay, APanShowsHowFarItsFoodIs) {
    RunningLevel play(3);          // food may burn
    TheSound().TakePlayedClips();  // forgets earlier sounds
    play.Tap("box-dough");
    // The stages in the order in which the pan goes through them. Done food appears twice, because
    // its picture stays the same while the dial changes from ready to burning.
    for (auto [food, dial] :
         {std::pair{"raw", "cooking"}, {"done", "ready"}, {"done", "burning"}, {"burnt", ""}}) {
        auto isShown = [&] {
            std::string pictures;
            // The pan is drawn from several pictures. Joining their names lets a single search
            // find the food in any of them.
            for (Picture picture : play.Find<Skeleton>("fryer-1")->Pictures()) pictures += picture.Name();
            if (pictures.find(food) == pictures.npos) return false;
            const std::string dialPath = "fryer-1/clock/" + std::string(dial);
            // A dial has to be visible and past 0.1, so one that appears but never moves fails the
            // test.
            return !*dial || (play.IsShown(dialPath) && play.Find<ProgressBar>(dialPath)->Value() > 0.1f);
        };
        EXPECT_TRUE(play.AdvanceUntil(isShown, 20s)) << food << ", " << dial;
    }
    play.Advance(1s);
    auto played = TheSound().TakePlayedClips();
    for (const char* clip : {"sizzle", "food_ready", "burnt"})
        EXPECT_EQ(std::ranges::count(played, std::string("kitchen/") + clip), 1) << clip;
}

TEST(KitchenDisplay, ACupShowsWhetherItIsFull) {
    RunningLevel play;
    // No tap is needed: the cup fills by itself, first with the stream visible and then, when
    // full, without it.
    for (auto [picture, isStreamShown] : {std::pair{"filling", true}, {"full", false}}) {
        auto isCupShown = [&] {
            return play.Find<Image>("cup-1")->picture.Name().find(picture) != std::string::npos;
        };
        EXPECT_TRUE(play.AdvanceUntil(isCupShown, 10s)) << picture;
        EXPECT_EQ(play.IsShown("cup-1/stream"), isStreamShown) << picture;
    }
}

TEST(KitchenDisplay, TheChefHoldsTheDishesThatSheCarries) {
    KitchenShift shift(BurgerTerrace, 68, 1);
    // A reference, so areShown compares with what the chef carries at that moment and not with a
    // copy from the start.
    const auto& carried = CharacterObject::Instance()->hands.dishes;
    auto areShown = [&] {
        return shift.Find<DishView>("chef/left")->ShownDish() == carried[0] &&
               shift.Find<DishView>("chef/right")->ShownDish() == carried[1];
    };
    // The bot stops at the end of the shift or at the first moment when hands and pictures differ.
    // The check after it tells the two cases apart.
    KitchenBot(shift).PlayUntil([&] { return KitchenShift::IsOver() || !areShown(); }, 400s);
    EXPECT_TRUE(areShown());
}

TEST(KitchenDisplay, ATrayShowsTheDishOnIt) {
    RunningLevel play;
    // Puts dish 1 straight into her hands, so that a tap on the tray is all it takes to set it
    // down.
    CharacterObject::Instance()->hands.dishes = {1, 0};
    play.Tap("tray-1");
    const auto* dish = play.Find("tray-1")->GetAll<DishView>().front();
    EXPECT_TRUE(play.AdvanceUntil([&] { return dish->ShownDish() == 1; }, 5s));
}

TEST(KitchenDisplay, CountsDownToClosingTime) {
    RunningLevel play(9);     // a timed level
    GameSetting.CUS_NUM = 9;  // seconds left
    // Ends between two changes of the display: one whole second has passed, so 9 - 1 = 8 is shown
    // as 0:08.
    play.Advance(1.5s);
    EXPECT_EQ(play.TextOf("guests-left"), "0:08");
    TheSound().TakePlayedClips();
    ASSERT_TRUE(play.AdvanceUntil([&] { return play.IsShown("closing"); }, 12s));
    EXPECT_EQ(play.TextOf("closing-text"), Translate("Time up"));
    EXPECT_LT(play.Find<ProgressBar>("top-bar/guests")->Value(), 0.1f);
    // The clock clip should start once for the whole countdown, not once per second.
    EXPECT_EQ(std::ranges::count(TheSound().TakePlayedClips(), std::string("interface/clock")), 1);
}
