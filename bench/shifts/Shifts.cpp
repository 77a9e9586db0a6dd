// Plays every level and star of a kitchen by taps and prints the result of each shift:
//     shifts RESTAURANT [SECONDS FROM TAP TO TAP] [LEVEL-STAR ...]
// TRACE=1 prints all food and orders whenever they change; LOOK=FOLDER saves a picture there every 10 seconds.
#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/HeartTimeLest.h"
#include "level/StatusObject.h"
#include "state/LevelRules.h"
#include "state/Restaurants.h"
#include "support/Cook.h"
#include "support/KitchenShift.h"
#include "support/SaveScreenshot.h"

namespace {
std::string KitchenState() {
    std::string state;
    auto& hands = CharacterObject::Instance()->hands.dish;
    state = "hands " + std::to_string(hands[0]) + " " + std::to_string(hands[1]) + " |";
    for (auto& place : GameManage::Instance()->LstItemClick) {
        const ClockManage* clock = place && place->_clock && place->_clock->burns ? place->_clock.Get() : nullptr;
        if (!place || !(clock ? clock->isNull : place->idFood != 0)) continue;
        state += " " + place->node().name + ":" + std::to_string(place->idFood);
        if (clock) state += clock->isDone ? " burnt" : clock->isComplete ? " done" : " cooks";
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

bool Play(const Restaurant& kitchen, int level, int star, double pause) {
    KitchenShift play(kitchen.id, level, star);
    std::set<const void*> leaving, burning;  // addresses are reused, so a new guest or fire must count again
    int gaveUp = 0, burnt = 0;
    std::string before;
    double start = TheStage().realTime, last = start, stuck = 0;
    auto watch = [&] {
        const double now = TheStage().realTime;
        auto kitchenNow = GameManage::Instance();
        if (!kitchenNow || !CharacterObject::Instance()) return KitchenShift::IsOver();
        for (auto& guest : GameSetting.LstCustomerCreate)
            if (guest) {
                if (!guest->isHungry) leaving.erase(guest.Get());
                else gaveUp += leaving.insert(guest.Get()).second;
            }
        for (auto& place : kitchenNow->LstItemClick)
            if (ClockManage* clock = place ? place->_clock.Get() : nullptr) {
                if (!clock->isDone) burning.erase(clock);
                else burnt += burning.insert(clock).second;
            }
        if (CharacterObject::Instance()->hands.FreeHand() < 0 && CharacterObject::Instance()->ListTypePos.empty())
            stuck += now - last;
        if (int(now / 10) != int(last / 10)) SaveScreenshot(std::to_string(level));
        last = now;
        if (std::getenv("TRACE"))
            if (std::string after = KitchenState(); std::exchange(before, after) != after)
                std::printf("%8.1f %s\n", now - start, after.c_str());
        return KitchenShift::IsOver();
    };
    Cook(play, std::chrono::duration<double>(pause)).PlayUntil(watch, 400s);
    std::printf(
        "%d-%d %-4s goal %d: %d of %d, rule %d%s, %.0f s, gave up %d, burnt %d, binned %d, stands with full "
        "hands %.0f s\n",
        level, star, GameSetting.isGamewin ? "won" : "LOST", GameSetting.Type_Level, GoalCount(),
        GameSetting.GOAL, GameSetting.Condition_Level, RuleBroken() ? " BROKEN" : "", last - start, gaveUp,
        burnt, GameSetting.Coins_Recycle / 3, stuck);
    return GameSetting.isGamewin;
}
}

int main(int count, char** arguments) {
    const Restaurant* kitchen = count > 1 ? FindRestaurant(std::atoi(arguments[1])) : nullptr;
    if (!kitchen) return std::puts("shifts RESTAURANT [SECONDS FROM TAP TO TAP] [LEVEL-STAR ...]"), 1;
    const double pause = count > 2 ? std::atof(arguments[2]) : 0.7;
    const std::set<std::string> only(arguments + std::min(count, 3), arguments + count);
    int won[3]{}, all[3]{};
    for (int star : {1, 2, 3})
        for (int level = kitchen->firstLevel; level <= kitchen->lastLevel; ++level) {
            if (!only.empty() && !only.contains(std::to_string(level) + "-" + std::to_string(star))) continue;
            ++all[star - 1];
            won[star - 1] += Play(*kitchen, level, star, pause);
        }
    std::printf("restaurant %d, %.2f s a tap: won %d of %d, %d of %d, %d of %d\n", kitchen->id, pause, won[0],
                all[0], won[1], all[1], won[2], all[2]);
}
