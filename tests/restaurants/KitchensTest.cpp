#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "kitchen/Dishes.h"
#include "kitchen/DrinkMachine.h"
#include "kitchen/Routes.h"
#include "kitchen/Station.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/GuestPlace.h"
#include "level/HeartTimeLest.h"
#include "level/StatusObject.h"
#include "level/UIGamePlayHandle.h"
#include "platform/base/Random.h"
#include "platform/device/Device.h"
#include "platform/draw/Layers.h"
#include "platform/draw/Picture.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Input.h"
#include "state/Common.h"
#include "state/GameSetting.h"
#include "state/Items.h"
#include "state/LevelEvents.h"
#include "state/LevelRules.h"
#include "state/Prices.h"
#include "state/Restaurants.h"
#include "support/FollowTutorial.h"
#include "support/KitchenBot.h"
#include "support/KitchenShift.h"
#include "tutorials/AutoTutorial.h"
#include "tutorials/Recipes.h"
#include "tutorials/TutorialScript.h"
#include "upgrades/ItemUpgrade.h"

namespace {
constexpr int RestaurantCount = std::size(Restaurants);

// Checks during the whole shift that guests pay what their dishes cost, and that a pan no longer has a dish when the
// chef has emptied it.
void ExpectCorrectBillsAndPans() {
    auto& level = *GameManage::Instance();  // owns the listeners
    Subscribe(LevelEvent::GuestPaid, level, [](const LevelEventData& data) {
        const InfoCustomer& order = GameSetting._infoCusLevel.at(data.guest->ID_Cus - 1);  // ID_Cus starts at 1
        int bill = 0;  // stays 0 for the second of two friends (cusfollow): only the first pays
        for (int dish : {order.IDFood1, order.IDFood2, order.IDFood3})
            if (dish && !data.guest->cusfollow) bill += PriceOfDish(GameSetting.IDRestaurant, dish);
        EXPECT_EQ(data.detail, bill) << "order " << data.guest->ID_Cus << " of level " << LevelName();
    });
    Subscribe(LevelEvent::PlaceUsed, level, [](const LevelEventData& data) {
        const ItemClick& place = *data.place;
        const bool isEmpty = place.action == PlaceAction::Take && place._clock && place._clock->IsFree();
        EXPECT_FALSE(isEmpty && place.idFood)
            << place.node().name << " should no longer hold dish " << place.idFood;
    });
}

const Node& NearestFurniture(const std::string& furniture, const CustomerObject& guest) {
    auto distance = [&](const Image* picture) {
        const Node& piece = picture->node();
        if (piece.layer != Layer::Guests || !piece.name.starts_with(furniture)) return 1e9f;
        return (piece.ToCanvas() * piece.Bounds().Centre() - guest.node().CanvasPosition()).Length();
    };
    auto pictures = TheStage().Root().GetAllActive<Image>();
    return (*std::ranges::min_element(pictures, {}, distance))->node();
}
}  // namespace

// Runs for each restaurant but the donut shop, which has its own tests.
struct Kitchen : testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Restaurant, Kitchen, testing::Range(2, RestaurantCount + 1),
                         testing::PrintToStringParamName());

// Any error the game logs on the way, such as a missing picture, fails the test.
TEST_P(Kitchen, LevelsCanBeWonAtEveryStar) {
    const Restaurant& restaurant = *FindRestaurant(GetParam());
    // Each star is won in a different level, the third one in the last level.
    const int levelDistance = std::min(10, (restaurant.lastLevel - restaurant.firstLevel) / 2);
    for (int star : {1, 2, 3}) {
        KitchenShift shift(GetParam(), restaurant.lastLevel - levelDistance * (3 - star), star);
        ExpectCorrectBillsAndPans();
        EXPECT_TRUE(KitchenBot(shift, /*delay=*/0.7s).PlayUntil(KitchenShift::IsOver, 400s))
            << "the level should end";
        EXPECT_TRUE(GameSetting.isGamewin) << LevelName() << ": " << GoalProgress() << " of "
                                           << GameSetting.GOAL << (IsRuleBroken() ? ", rule broken" : "");
    }
}

TEST_P(Kitchen, CountsGuestsWhoComeIn) {
    KitchenShift shift(GetParam(), FindRestaurant(GetParam())->lastLevel, 1);
    auto level = GameManage::Instance();
    GameSetting.Mode_Level = 0;  // the level ends after a number of guests
    // GuestsOutside is the number on the top bar.
    level->CusNum_Level = level->GuestsOutside = 5;
    if (GetParam() == 8)  // fills the bar (places 16 and 17), so that guests come in by the side door
        for (int place : {16, 17}) level->Place(place)->IsLock = true;
    EXPECT_TRUE(shift.AdvanceUntil([&] { return level->GuestsOutside <= 2; }, 60s));
}

// In some restaurants, the first guest starts nearer than the others, so that the first order comes soon. But that
// guest must still come in from outside.
TEST_P(Kitchen, TheFirstGuestArrivesQuicklyFromOutside) {
    KitchenShift shift(GetParam(), FindRestaurant(GetParam())->lastLevel, 1);
    auto& guests = GameSetting.LstCustomerCreate;
    ASSERT_TRUE(shift.AdvanceUntil([&] { return !guests.empty(); }, 5s));
    const CustomerObject& first = *guests.front();
    const bool isBeyondEdge = std::abs(first.node().CanvasPosition().x) > TheDevice().canvasSize.x / 2;
    EXPECT_TRUE(isBeyondEdge || first.node().layer == Layer::Street);
    const auto steps = CustomerRoute(GetParam(), Target::START, DoorOf(GetParam()).firstGuestRoute).size();
    const std::chrono::duration<double> walkingTime(static_cast<float>(steps) * Common.TimeWalkCus + 0.2f);
    EXPECT_TRUE(shift.AdvanceUntil([&] { return first.MoveTarget != Target::START; }, walkingTime));
}

TEST_P(Kitchen, EveryTutorialCanBeCompleted) {
    const Restaurant& restaurant = *FindRestaurant(GetParam());
    int tutorials = 0;
    for (int level = restaurant.firstLevel; level <= restaurant.lastLevel; ++level) {
        Playthrough play({.restaurant = restaurant.id, .level = level});
        ASSERT_TRUE(play.AdvanceUntil([] { return GameSetting.isStartGame; }, 20s));
        const TutorialStart* start = TutorialScript::Current().StartOfLevel();
        if (!start) continue;
        ++tutorials;
        const std::vector<int> panels = FollowTutorial(play);
        EXPECT_TRUE(Storage().HasKey(start->key.empty() ? TutorialKeyOfLevel() : start->key))
            << "the tutorial of level " << level << " ended after the panels "
            << testing::PrintToString(panels);
    }
    EXPECT_GT(tutorials, 0) << "content/tutorials should have a tutorial for one of its levels";
}

// In every restaurant, the last five levels include all kinds of goals, a time limit and a rule.
TEST_P(Kitchen, ShiftsEndWhateverIsTapped) {
    const int last = FindRestaurant(GetParam())->lastLevel;
    for (int level = last - 4; level <= last; ++level) {
        KitchenShift shift(GetParam(), level, 1);
        auto tapAnything = [&] {
            auto manager = GameManage::Instance();
            if (!manager || GameSetting.isOnPause) return KitchenShift::IsOver();
            auto& places = manager->LstItemClick;
            auto& place = places[static_cast<size_t>(TheRandom().Range(0, static_cast<int>(places.size())))];
            // Taps about once in 20 steps.
            if (place && place->node().IsActive() && TheRandom().Range(0, 20) == 0)
                shift.Tap(place->node().ToCanvas() * place->node().Bounds().Centre());
            return KitchenShift::IsOver();
        };
        EXPECT_TRUE(shift.AdvanceUntil(tapAnything, 500s)) << "level " << level;
    }
}

// Taps only what the hint hand would point at, starting with empty pans.
TEST_P(Kitchen, TheHintLeadsToEveryDish) {
    std::set<int> dishes;
    {
        KitchenShift shift(GetParam(), FindRestaurant(GetParam())->lastLevel, 1);
        for (auto& [row, order] : GameSetting._infoCusLevel)
            dishes.insert({order.IDFood1, order.IDFood2, order.IDFood3});
    }
    dishes.erase(0);
    for (int dish : dishes) {
        KitchenShift shift(GetParam(), FindRestaurant(GetParam())->lastLevel, 1);
        shift.Advance(4s);  // until new food has been introduced
        auto& chef = *CharacterObject::Instance();
        EXPECT_TRUE(shift.AdvanceUntil(
            [] {
                return std::ranges::all_of(TheStage().Root().GetAll<DrinkMachine>(),
                                           [](auto* machine) { return machine->FullCup(); });
            },
            30s));
        auto isAllCooked = [] {
            return std::ranges::none_of(GameManage::Instance()->LstItemClick, [](auto& place) {
                return place && place->_clock && !place->_clock->IsFree() && !place->_clock->IsCooked();
            });
        };
        std::string steps;
        for (ItemClick* place : PlacesToTapFor(dish)) {  // null: wait until a pan is done
            steps += place ? " " + place->node().name : " (wait)";
            if (!place) {
                EXPECT_TRUE(shift.AdvanceUntil(isAllCooked, 20s)) << "dish " << dish << ":" << steps;
                continue;
            }
            EXPECT_TRUE(chef.CanUse(*place)) << "dish " << dish << ":" << steps;
            shift.Tap(AutoTutorial::TapPosition(*place));
            EXPECT_TRUE(shift.AdvanceUntil([&] { return chef.ListTypePos.empty() && !chef.IsMoving; }, 10s));
        }
        EXPECT_TRUE(std::ranges::count(chef.hands.dishes, dish)) << "dish " << dish << ":" << steps;
    }
}

TEST_P(Kitchen, EveryTutorialPanelPointsAtSomething) {
    KitchenShift shift(GetParam(), FindRestaurant(GetParam())->lastLevel, 1);
    std::set<std::string> validTargets{"anywhere", "wait"};
    for (auto& place : GameManage::Instance()->LstItemClick)
        if (place) validTargets.insert(NameOf(place->TypePos));
    for (int number = 0; number < 50; ++number) {  // the highest number in use is 49
        auto* panel = TutorialScript::Current().Panel(number);
        EXPECT_TRUE(!panel || validTargets.contains(panel->tapTarget) || shift.Find(panel->tapTarget))
            << "panel " << number << " should point at something that exists, not at " << panel->tapTarget;
    }
}

// Several stations can unlock with the same new food. Exactly one of them has the text key of the food's name.
TEST_P(Kitchen, EveryNewFoodHasOneName) {
    KitchenShift shift(GetParam(), FindRestaurant(GetParam())->lastLevel, 1);
    std::map<int, int> nameCounts;  // by food
    for (auto* station : TheStage().Root().GetAllActive<Station>()) {
        if (!station->food) continue;
        nameCounts[station->food] += !station->textKey.empty();
        EXPECT_TRUE(station->textKey.empty() || Texts().Has(station->textKey)) << station->textKey;
    }
    for (auto [food, count] : nameCounts) EXPECT_EQ(count, 1) << "food " << food;
}

// The chef is drawn in front of the guests and their plates.
TEST_P(Kitchen, TheChefDoesNotHideWhatSheServed) {
    constexpr float ChefHeight = 320, HalfChefWidth = 60;
    KitchenShift shift(GetParam(), FindRestaurant(GetParam())->lastLevel, 1);
    for (auto* seat : TheStage().Root().GetAllActive<GuestPlace>()) {
        const Vec2 plate = seat->plate->CanvasPosition(),
                   chef = NodePosition(ChefRoute(GetParam(), 0, seat->index).back());
        EXPECT_TRUE(std::abs(plate.x - chef.x) > HalfChefWidth || plate.y > chef.y + ChefHeight)
            << seat->node().name;
    }
}

TEST_P(Kitchen, GuestsSitOnTheirChairsAndDishesLieOnTheTable) {
    constexpr int Anywhere = 0, Table = 2;  // for IDPos
    KitchenShift shift(GetParam(), FindRestaurant(GetParam())->lastLevel, 1);
    const bool canAskForTable = GetParam() <= 3;  // only in the first world
    for (auto& [row, order] : GameSetting._infoCusLevel) order.IDPos = canAskForTable ? Table : Anywhere;
    std::set<int> tables;  // IndexLine, the guest's route out, identifies the table
    auto areBothTablesTaken = [&] {
        for (auto& guest : GameSetting.LstCustomerCreate) {
            if (!guest || !guest->isOrder) continue;
            guest->StatusObj->TimeLest->ResetTime();  // so that the guest stays
            if (!guest->IsSeated() || !tables.insert(guest->IndexLine).second) continue;
            EXPECT_GT(guest->node().order, NearestFurniture("chair", *guest).order);
            const Node &table = NearestFurniture("table", *guest), &plate = *guest->Place()->plate;
            EXPECT_LT(guest->node().order, table.order);
            const bool isPlateOnTheRight = plate.CanvasPosition().x > guest->node().CanvasPosition().x;
            const auto& body = *guest->node().Find("body")->Get<Skeleton>();
            EXPECT_EQ(body.IsMirrored(), isPlateOnTheRight);  // drawn facing left
            EXPECT_GT(std::pair(plate.layer, plate.order), std::pair(table.layer, table.order));
        }
        return tables.size() == 2;
    };
    EXPECT_TRUE(shift.AdvanceUntil(areBothTablesTaken, 90s));
}

// A tap on an order must not use up a booster. The closing sign appears while the last guests are still waiting.
TEST_P(Kitchen, NoBoosterOrClosingSignCoversAnOrder) {
    KitchenShift shift(GetParam(), FindRestaurant(GetParam())->lastLevel, 3);
    const std::set<std::string> boosters{"booster-1", "booster-2",    "booster-3",
                                         "cupcake",   "double-coins", "no-fire"};
    for (const std::string& name : boosters) shift.Find(name)->SetActive(true);
    Node& sign = *shift.Find("closing");
    sign.SetActive(true);
    for (auto* seat : TheStage().Root().GetAllActive<GuestPlace>())
        for (size_t dishCount : {1, 2, 3}) {
            Node& guest = TheStage().Spawn("customer", *seat->feet);
            auto* order = guest.GetAll<StatusObject>().front();
            order->ShowOrder(std::vector(dishCount, 1), *seat);  // dish 1, up to three times
            shift.Advance(0.4s);
            const Rect area = order->node().Bounds();
            for (Vec2 corner : {Vec2{0, 0}, {0, 1}, {1, 0}, {1, 1}}) {
                const Vec2 position = order->node().ToCanvas() * (area.origin + area.size * corner);
                EXPECT_FALSE(sign.Bounds().Contains(sign.ToCanvas().Inverse() * position)) << seat->node().name;
                auto* hit = TheInput().TopmostTargetAt(position);
                EXPECT_FALSE(hit && boosters.contains(hit->node().name))
                    << hit->node().name << " should not cover an order of " << dishCount << " dishes at "
                    << seat->node().name;
            }
            guest.Remove();
        }
}

// Restaurant 10 is not on any map yet, so only testers can play there.
TEST(TesterKitchen, LeadsBackToTheMapAndSavesNoProgress) {
    KitchenShift shift(/*restaurant=*/10, /*level=*/10, /*rank=*/1);
    ASSERT_TRUE(shift.AdvanceUntil([] { return LeastPatientGuest() != nullptr; }, 30s));
    CustomerObject& guest = *LeastPatientGuest();
    guest.ProductID.resize(1);  // the guest now wants a single dish
    Hands hands{{guest.ProductID[0], 0}};
    guest.TakeDishes(hands);
    GameManage::Instance()->TestButton(1);  // wins
    shift.Advance(4s);
    EXPECT_TRUE(GameSetting.isGamewin);
    UIGamePlayHandle::Instance()->CheckBackMap();
    EXPECT_TRUE(shift.AdvanceUntil([] { return TheStage().SceneName() == "Map1"; }, 20s));
    EXPECT_EQ(GameSetting.IDWorldMap, 1);
    // Progress in world 0, which contains the testers' restaurants, and the number of guests served.
    for (const char* key : {"Levels0", "CurentKey0", "CurrentStarWorld0", "RankLevel_0_10", "ScoreType3"})
        EXPECT_FALSE(Storage().HasKey(key)) << key;
}

// The cat breathes and may wake up, and both motions change the same node.
TEST(GrillRestaurant, TheSleepingCatStaysOnTheFloor) {
    KitchenShift shift(6, 61, 1);
    Node* cat = shift.Find("room/cat");
    ASSERT_TRUE(cat);
    constexpr Vec2 Cushion{250, -290};  // its lower edge
    const float floorY = (cat->ToCanvas() * Cushion).y;
    for (int i = 0; i < 30; ++i) {
        shift.Advance(0.1s);
        ASSERT_NEAR((cat->ToCanvas() * Cushion).y, floorY, 0.5f);
    }
}

TEST(Dishes, HaveAPictureForEveryMixOfUpgradeLevels) {
    Playthrough play({});
    for (const Dish& dish : Dishes()) {
        std::vector<const Item*> items;
        for (int product : dish.ingredients)
            if (product) items.push_back(FindItem(product, dish.restaurant));
        // Each base-3 digit of `mix` stands for the upgrade level of one item.
        for (int mix = 0; mix < std::pow(3, items.size()); ++mix) {
            std::string levels;
            for (int digits = mix; const Item* item : items) {
                Storage().SetInt(std::string(item->levelKey), 1 + digits % 3);
                levels += std::to_string(1 + digits % 3);
                digits /= 3;
            }
            auto pictures = PicturesOfDish(dish.restaurant, dish.id);
            const bool hasPictures = !pictures.empty() && std::ranges::all_of(pictures, [](auto& part) {
                return bool(Picture::TryFind(part.picture));
            });
            EXPECT_TRUE(hasPictures) << "restaurant " << dish.restaurant << ", dish " << dish.id
                                     << ", levels " << levels;
        }
    }
}

// The loading screen shows the ingredients of a dish. Food that needs no preparation has only one, which isn't shown.
TEST(Dishes, HaveAPictureOfEachIngredient) {
    Playthrough play({});
    for (const Dish& dish : Dishes())
        for (int product : dish.ingredients) {
            if (!product || !dish.ingredients[1]) continue;
            EXPECT_TRUE(Picture::TryFind(PictureOf(*FindItem(product, dish.restaurant), 1)))
                << "restaurant " << dish.restaurant << ", item " << product;
        }
}

TEST(Dishes, ShowWhatAnOfferedDishLacks) {
    Playthrough play({});
    struct {
        int restaurant, ordered, offered;
        std::vector<std::string> missing;
    } cases[]{{7, 9, 7, {"bbq/dishes/layer-cheese-lv1"}},
              {7, 9, 2, {}},  // a different skewer
              {9, 4, 2, {"pizza/dishes/layer-chili-lv1", "pizza/dishes/layer-mushroom-lv1"}},
              {2, 3, 2, {}}};  // drawn as one picture
    for (auto& [restaurant, ordered, offered, missing] : cases) {
        std::vector<std::string> pictures;
        for (const DishPart& part : MissingParts(restaurant, ordered, offered))
            pictures.push_back(part.picture);
        EXPECT_EQ(pictures, missing) << "restaurant " << restaurant << ", dish " << ordered;
    }
}
