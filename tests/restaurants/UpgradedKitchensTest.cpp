// What must hold in every restaurant at every upgrade level.
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "kitchen/Dishes.h"
#include "kitchen/DrinkMachine.h"
#include "kitchen/ItemClick.h"
#include "kitchen/Routes.h"
#include "kitchen/Station.h"
#include "platform/draw/Layers.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Input.h"
#include "popups/Parts.h"
#include "state/Common.h"
#include "state/ConnectDB.h"
#include "state/GameSetting.h"
#include "state/Items.h"
#include "state/Prices.h"
#include "state/Restaurants.h"
#include "support/CoveredFraction.h"
#include "support/Equip.h"
#include "support/Playthrough.h"
#include "upgrades/ItemUpgrade.h"

namespace {
// Zero-based or not, these indexes are passed unchanged to ConfigRow's Int() and Float(), so they
// must follow any change in the column order of the table.
constexpr int CookSecondsColumn = 2, BurnSecondsColumn = 8, PlacesColumn = 9;  // of the upgrade table

// Filled by MeasureBenefits() for one item. The zeros are meaningful results: an item without an
// active clock keeps cookSeconds 0, which is what the test expects of an item with an empty
// valueKey.
struct Benefits {
    int places = 0;                          // how many dishes or drinks can be prepared at the same time
    int coins = 0;                           // total price of the dishes that contain the item
    float cookSeconds = 0, burnSeconds = 0;  // burnSeconds: 0 if it can't burn
};

// What the item really gives in the open kitchen, at its current upgrade level.
Benefits MeasureBenefits(const Item& item) {
    Benefits benefits;
    // Cups are counted here through their machine. The clock loop below therefore leaves clocks
    // inside a DrinkMachine out of the pans, or each drink would count twice.
    for (auto* machine : TheStage().Root().GetAll<DrinkMachine>())
        if (machine->item == item.number) benefits.places += machine->CupCount();
    // A set, because several clocks can sit under the same station, which is still one place.
    std::set<const Station*> pans;
    for (auto* clock : TheStage().Root().GetAll<ClockManage>()) {
        auto* station = clock->node().GetInParents<Station>();
        // The clock's own item number takes precedence over that of its station. With neither, the
        // number is 0.
        if ((clock->item ? clock->item : station ? station->item : 0) != item.number) continue;
        if (station && !station->IsOpen()) continue;
        // This comes before the activity check, so an open station counts as a place even if its
        // clock stays inactive after Begin().
        if (!clock->node().GetInParents<DrinkMachine>()) pans.insert(station);
        clock->Begin();
        if (!clock->node().IsActive()) continue;  // it belongs to a cup that isn't unlocked yet
        // Places add up, but the times are overwritten by each active clock, so the last one
        // visited decides.
        benefits.cookSeconds = clock->TimeCook;
        benefits.burnSeconds = clock->burns ? clock->TimeBurnt : 0;
    }
    // For example, 4 grills give 2 places. The integer division drops an odd one, so 5 grills also
    // give 2.
    const bool areHalfGrills = item.restaurant == 7;  // two of them count as one place
    benefits.places += static_cast<int>(pans.size()) / (areHalfGrills ? 2 : 1);
    if (item.valueKey.empty())  // a pizza board, which cooks nothing
        for (auto* station : TheStage().Root().GetAll<Station>())
            benefits.places += station->item == item.number && station->IsOpen();
    // The count serves only as a condition: a dish that lists the item twice still adds its price
    // once.
    for (const Dish& dish : Dishes())
        if (dish.restaurant == item.restaurant && std::ranges::count(dish.ingredients, item.number))
            benefits.coins += PriceOfDish(dish.restaurant, dish.id);
    return benefits;
}

// Gives all items of the restaurant that have a levelKey the same level. The levels are written
// after Equip(), so they replace whatever it may have stored under the same keys.
void SetUpgradeLevels(const Restaurant& restaurant, int upgradeLevel) {
    Equip(restaurant.id, restaurant.lastLevel, 1);  // as is usual for the first star of the level
    for (const Item& item : Items)
        if (item.restaurant == restaurant.id && !item.levelKey.empty())
            Storage().SetInt(std::string(item.levelKey), upgradeLevel);
}

struct OpenKitchen : Playthrough {
    // The setUp function captures upgradeLevel by reference, so it can only be called while this
    // constructor is running.
    OpenKitchen(const Restaurant& restaurant, int upgradeLevel)
        : Playthrough({
              .restaurant = restaurant.id,
              .level = restaurant.lastLevel,
              .setUp = [&] { SetUpgradeLevels(restaurant, upgradeLevel); },
          }) {
        // EXPECT rather than ASSERT, because GoogleTest's fatal assertions can't be used in a
        // constructor. After a timeout the test therefore goes on and may report further failures.
        EXPECT_TRUE(AdvanceUntil([] { return GameSetting.isStartGame; }, 20s));
        Advance(4s);  // until new food has been introduced
    }
};
}  // namespace

struct UpgradedKitchen : testing::TestWithParam<int> {};  // for each restaurant
// Range() excludes its end, hence the + 1: three restaurants would give 1, 2 and 3. The ids must
// run from 1 without gaps, since the tests dereference the result of FindRestaurant() unchecked.
INSTANTIATE_TEST_SUITE_P(Restaurant, UpgradedKitchen,
                         testing::Range(1, static_cast<int>(std::size(Restaurants)) + 1),
                         testing::PrintToStringParamName());

TEST_P(UpgradedKitchen, UpgradesGiveWhatTheyPromise) {
    const Restaurant& restaurant = *FindRestaurant(GetParam());
    // Declared outside the loop because each level opens a new kitchen, while prices and patience
    // are compared across levels.
    std::map<int, int> lastCoins;  // Benefits::coins at the previous upgrade level, by item number
    float basePatience = 0;
    for (int upgradeLevel : {1, 2, 3}) {
        OpenKitchen play(restaurant, upgradeLevel);
        for (const Item& item : Items) {  // without a name, an item is not on the upgrade screen
            if (item.restaurant != restaurant.id || item.nameTextKey.empty()) continue;
            SCOPED_TRACE(std::string(item.picture) + " at upgrade level " + std::to_string(upgradeLevel));
            // Dereferenced unchecked, so every named item needs a table row for each of the three
            // levels.
            const ConfigRow& promised = *ConnectDB.FindUpgrade(item.number, upgradeLevel, restaurant.id);
            const Benefits benefits = MeasureBenefits(item);
            if (item.kind == ItemKind::Machine || item.kind == ItemKind::Pan) {
                EXPECT_EQ(benefits.places, promised.Int(PlacesColumn));
                EXPECT_EQ(benefits.cookSeconds, item.valueKey.empty() ? 0 : promised.Float(CookSecondsColumn));
                // A measured 0 passes whatever the table says, because it stands for an item that
                // can't burn.
                EXPECT_TRUE(benefits.burnSeconds == 0 || benefits.burnSeconds == promised.Float(BurnSecondsColumn))
                    << benefits.burnSeconds;
            } else if (item.kind == ItemKind::Food) {
                // std::exchange stores the new total and returns the old one. Totals of 10, 12 and
                // 15 are checked as 10 > 0, 12 > 10 and 15 > 12, so at level 1 the item only has
                // to be part of some dish with a price.
                EXPECT_GT(benefits.coins, std::exchange(lastCoins[item.number], benefits.coins))
                    << "each upgrade should raise the price of the dishes";
            } else {  // a decoration: has its best look only at level 3
                auto showsBestLook = [&](const Station* station) {
                    return station->item == item.number &&
                           PictureAtLevel(station->family, station->Level()) == PictureOf(item, 3);
                };
                // Comparing with the condition checks both directions: some station must show the
                // level 3 picture at level 3, and none may show it at levels 1 and 2.
                EXPECT_EQ(std::ranges::any_of(TheStage().Root().GetAll<Station>(), showsBestLook),
                          upgradeLevel == 3);
            }
        }
        if (restaurant.id != 1) continue;  // only the donut shop has decorations
        // Level 1 sets the base, so the check below can first fail at level 2, where patience must
        // be unchanged. At level 3 it must be exactly 5 higher.
        if (upgradeLevel == 1) basePatience = GameSetting.TIME_CUS;
        EXPECT_EQ(GameSetting.TIME_CUS, basePatience + (upgradeLevel == 3 ? 5 : 0))
            << "upgraded flowers and chairs should make guests more patient";
        EXPECT_EQ(Common.Res1_DecoTable_Bonus, upgradeLevel == 3 ? 2 : 0)
            << "upgraded tables should add two coins to every payment";
    }
}

TEST_P(UpgradedKitchen, TapsOnPicturesReachTheirStations) {
    const Restaurant& restaurant = *FindRestaurant(GetParam());
    for (int upgradeLevel : {1, 2, 3}) {
        OpenKitchen play(restaurant, upgradeLevel);
        for (auto* place : TheStage().Root().GetAllActive<ItemClick>()) {
            if (!place->station || !place->IsOpen() || place->IsInert()) continue;
            // The entry may be null if the place has no Skeleton. The loop over the pictures skips
            // nulls.
            std::vector<Component*> pictures{place->node().Get<Skeleton>()};
            if (place->_clock && place->_clock->burns) {
                place->_clock->Begin();
                play.Advance(0.3s);  // until the clock has appeared
                pictures.push_back(Part(*place->_clock, "cooking").Get<Image>());
            }
            if (auto* machine = place->node().Get<DrinkMachine>())
                for (auto& cup : machine->cups)
                    if (cup && cup->IsActive()) pictures.push_back(cup->Get<Image>());
            for (auto* picture : pictures) {
                Rect area;
                if (!picture || !picture->Bounds(area)) continue;
                // The centre and four points a fifth of the way in from each edge. In a 100 by 50
                // picture at the origin these are (50, 25), (50, 10), (50, 40), (20, 25) and (80,
                // 25). Corners are not tested.
                for (Vec2 fraction : {Vec2{0.5f, 0.5f}, {0.5f, 0.2f}, {0.5f, 0.8f}, {0.2f, 0.5f}, {0.8f, 0.5f}}) {
                    // Bounds are in the picture's own coordinates, whereas the hit test needs
                    // canvas coordinates.
                    const Vec2 position = picture->node().ToCanvas() * (area.origin + area.size * fraction);
                    TouchTarget* hit = TheInput().TopmostTargetAt(position);
                    // Any target below the place's node is accepted. Hitting nothing gives
                    // nullptr, which never equals the place and so fails.
                    EXPECT_EQ(hit ? hit->node().GetInParents<ItemClick>() : nullptr, place)
                        << place->node().name << "/" << picture->node().name << " at upgrade level "
                        << upgradeLevel << ", " << position.x << " " << position.y << ", hits "
                        << (hit ? hit->node().name : "nothing");
                }
            }
            if (place->_clock) place->_clock->GetFood();  // hides the clock, which may cover a neighbour
        }
    }
}

TEST_P(UpgradedKitchen, NoStationHidesTheChefsHands) {
    auto isInFrontOfChef = [](const Node& node) {
        // Climbs to the nearest ancestor that sets its own layer, since an inherited one says
        // nothing about the drawing order. A node on the chef's own layer doesn't count as in
        // front.
        const Node* layered = &node;
        while (layered->layer == Node::Inherit && layered->Parent()) layered = layered->Parent();
        return layered->layer > Layer::Chef;
    };
    const Restaurant& restaurant = *FindRestaurant(GetParam());
    for (int upgradeLevel : {1, 2, 3}) {
        OpenKitchen play(restaurant, upgradeLevel);
        auto chef = CharacterObject::Instance();
        // Two dishes, so that both hands have something to hold. They are set before ShowHands()
        // is called.
        chef->hands.dishes = {2, 3};
        chef->ShowHands();
        Part(*chef, "body").Get<Skeleton>()->Play("idle-2-hands", true);
        // Puts the chef at each spot where she works. These spots are the ends of her routes from zone 0, where she
        // starts the level.
        for (int spot = 0; !ChefRoute(restaurant.id, 0, spot).empty(); ++spot) {
            // The loop condition has ruled out an empty route, which back() requires.
            chef->node().position = NodePosition(ChefRoute(restaurant.id, 0, spot).back());
            play.Advance(0.5s);
            for (auto* station : TheStage().Root().GetAll<Station>()) {
                if (!isInFrontOfChef(station->node())) continue;
                // Stations may overlap a hand slightly: the test fails once a single station
                // covers a quarter of it. Coverage by several stations is not added up.
                for (const char* hand : {"left", "right"})
                    EXPECT_LT(CoveredFraction(station->node(), Part(*chef, hand)), 0.25f)
                        << station->node().name << " at upgrade level " << upgradeLevel << " covers the "
                        << hand << " hand at spot " << spot;
            }
        }
    }
}
