// Plays every level and star of a restaurant by taps and prints the result of each. LEVEL-STAR, such as 12-3,
// selects some:
//     shifts RESTAURANT [SECONDS_BETWEEN_TAPS] [LEVEL-STAR ...]
// Goals: 1 coins, 2 dishes, 3 likes. Rules: 0 none, 1 nothing thrown away, 2 nothing burnt, 3 no guest lost.
// With the environment variable TRACE=1, also prints all food and orders whenever they change. With
// SCREENSHOT_DIR=FOLDER, saves a screenshot there every 10 seconds.
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <set>
#include <string>
#include <utility>

#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/HeartTimeLest.h"
#include "level/StatusObject.h"
#include "state/LevelRules.h"
#include "state/Restaurants.h"
#include "support/KitchenBot.h"
#include "support/KitchenShift.h"
#include "support/SaveScreenshot.h"

namespace {
constexpr int CoinsPerThrownDish = 3;  // same as WasteCost in ItemClick.cpp

// The dishes in the chef's hands, the food at each place, and the orders of waiting guests, all as dish numbers.
std::string DescribeKitchen() {
    auto& hands = CharacterObject::Instance()->hands.dishes;
    std::string state = "hands " + std::to_string(hands[0]) + " " + std::to_string(hands[1]) + " |";
    for (auto& place : GameManage::Instance()->LstItemClick) {
        if (!place) continue;
        const ClockManage* pan = place->_clock && place->_clock->burns ? place->_clock.Get() : nullptr;
        const bool isEmpty = pan ? pan->IsFree() : place->idFood == 0;
        if (isEmpty) continue;
        state += " " + place->node().name + ":" + std::to_string(place->idFood);
        if (pan) state += pan->IsBurnt() ? " burnt" : pan->IsCooked() ? " cooked" : " cooking";
    }
    state += " |";
    for (auto& guest : GameSetting.LstCustomerCreate) {
        if (!guest || !guest->isOrder || guest->isServe) continue;
        state += " (";
        for (int dish : guest->ProductID) state += std::to_string(dish) + " ";
        state += ")";
    }
    return state;
}

// Returns whether the level was won.
bool PlayShift(const Restaurant& restaurant, int level, int star, double secondsBetweenTaps) {
    KitchenShift shift(restaurant.id, level, star);
    // Guests who gave up waiting, and stations with burnt food. The game reuses these objects for later guests
    // and dishes, so they are removed from the sets then.
    std::set<const void*> lostGuests, burntStations;
    int lostGuestCount = 0, burntCount = 0;
    std::string previousState;
    const double start = TheStage().realTime;
    double previousTime = start, secondsWithFullHands = 0;
    auto updateAndCheckOver = [&] {
        const double now = TheStage().realTime;
        auto game = GameManage::Instance();
        if (!game || !CharacterObject::Instance()) return KitchenShift::IsOver();
        for (auto& guest : GameSetting.LstCustomerCreate)
            if (guest) {
                // isHungry: the guest has given up waiting
                if (!guest->isHungry) lostGuests.erase(guest.Get());
                else lostGuestCount += lostGuests.insert(guest.Get()).second;
            }
        for (auto& place : game->LstItemClick)
            if (ClockManage* clock = place ? place->_clock.Get() : nullptr) {
                if (!clock->IsBurnt()) burntStations.erase(clock);
                else burntCount += burntStations.insert(clock).second;
            }
        const bool areHandsFull = CharacterObject::Instance()->hands.FreeHand() < 0;
        const bool hasPendingTaps = !CharacterObject::Instance()->ListTypePos.empty();
        if (areHandsFull && !hasPendingTaps) secondsWithFullHands += now - previousTime;
        if (int(now / 10) != int(previousTime / 10)) SaveScreenshot(std::to_string(level));
        previousTime = now;
        if (std::getenv("TRACE"))
            if (std::string state = DescribeKitchen(); std::exchange(previousState, state) != state)
                std::printf("%8.1f %s\n", now - start, state.c_str());
        return KitchenShift::IsOver();
    };
    constexpr auto Timeout = 400s;
    KitchenBot(shift, std::chrono::duration<double>(secondsBetweenTaps)).PlayUntil(updateAndCheckOver, Timeout);
    std::printf(
        "%d-%d %-4s goal %d: %d of %d, rule %d%s, %.0f s, %d guests lost, %d burnt, %d thrown away, "
        "idle with full hands for %.0f s\n",
        level, star, GameSetting.isGamewin ? "won" : "LOST", GameSetting.Type_Level, GoalProgress(),
        GameSetting.GOAL, GameSetting.Condition_Level, IsRuleBroken() ? " BROKEN" : "", previousTime - start,
        lostGuestCount, burntCount, GameSetting.Coins_Recycle / CoinsPerThrownDish, secondsWithFullHands);
    return GameSetting.isGamewin;
}
}

int main(int argumentCount, char** arguments) {
    const Restaurant* restaurant = argumentCount > 1 ? FindRestaurant(std::atoi(arguments[1])) : nullptr;
    if (!restaurant) {
        std::puts("Usage: shifts RESTAURANT [SECONDS_BETWEEN_TAPS] [LEVEL-STAR ...]");
        return 1;
    }
    const double secondsBetweenTaps = argumentCount > 2 ? std::atof(arguments[2]) : 0.7;
    const std::set<std::string> selected(arguments + std::min(argumentCount, 3), arguments + argumentCount);
    int won[3]{}, played[3]{};  // by star
    for (int star : {1, 2, 3})
        for (int level = restaurant->firstLevel; level <= restaurant->lastLevel; ++level) {
            if (!selected.empty() && !selected.contains(std::to_string(level) + "-" + std::to_string(star)))
                continue;
            ++played[star - 1];
            won[star - 1] += PlayShift(*restaurant, level, star, secondsBetweenTaps);
        }
    std::printf("restaurant %d, one tap every %.2f s: won %d of %d, %d of %d, %d of %d\n", restaurant->id,
                secondsBetweenTaps, won[0], played[0], won[1], played[1], won[2], played[2]);
}
