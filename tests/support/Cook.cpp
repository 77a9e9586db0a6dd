/*
 * Plays a shift by repeating one cycle: look at the kitchen, choose one station, tap it, let the
 * stage run until the chef has nothing left to walk to. ReadKitchen fills three lists, the waiting
 * guests, the open stations and the food in the chef's hands, and the methods that choose a
 * station work from these. The lists hold plain pointers into the scene, so they are rebuilt
 * before each choice. What to do next is found by going backwards from ordered dishes through the
 * stations' recipes.
 */
#include "support/Cook.h"

#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "kitchen/DrinkMachine.h"
#include "kitchen/Station.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/GuestPlace.h"
#include "level/HeartTimeLest.h"
#include "level/StatusObject.h"
#include "platform/widgets/Input.h"
#include "state/GameSetting.h"
#include "state/LevelRules.h"

namespace {
Hands& ChefsHands() { return CharacterObject::Instance()->hands; }
bool IsReady(const ItemClick& station) {
    if (station.IsContainer() && !station._clock)
        return station.idFood > 0;  // unfinished food can only be taken out of pans
    // The machine is asked first, so a station that has both a machine and a clock is judged by
    // its cups alone.
    return station.machine  ? station.machine->FullCup() != nullptr
           : station._clock ? station._clock->IsCooked()
                            : true;
}
bool IsAboutToBurn(const ItemClick& pan) {
    const ClockManage* clock = pan._clock.Get();
    // With a TimeCook of 10 and a TimeBurnt of 6, this becomes true once the time has passed 13.
    return clock && clock->burns && clock->IsCooked() && clock->time > clock->TimeCook + clock->TimeBurnt / 2;
}
// The dish in the chef's hands that this station would add its ingredient to; 0 if there is none.
int DishToExtend(const ItemClick& station) {
    int hand = CharacterObject::Instance()->FindRecipe(station).hand;
    return hand < 0 ? 0 : ChefsHands().dishes[static_cast<size_t>(hand)];
}
// A recipe is a pair of what is there before and what results. A 0 in front means that it starts
// from nothing.
int FoodCookedIn(const ItemClick& pan) {
    for (auto [from, to] : pan.makes)
        if (from == 0) return to;
    return 0;
}
// A guest in front may cover the seat. The player then taps the order of the guest who sits there.
Vec2 TapPosition(const ItemClick& station) {
    Vec2 centre = station.node().ToCanvas() * station.node().Bounds().Centre();
    CustomerObject* guest = GuestAt(station);
    if (!guest || !guest->StatusObj || TheInput().TopmostTargetAt(centre) == &station) return centre;
    return guest->StatusObj->node().CanvasPosition();
}
int FoodPutIntoPans(const ItemClick& box) {  // 0 if this box fills no pans
    // The first pan stands for all pans of the box, here and where FillPan looks for boxes that
    // share pans.
    if (box.does != Verb::StartPan || box.pans.empty() || !box.pans[0]) return 0;
    return box.puts ? box.puts : FoodCookedIn(*box.pans[0]);
}
}

// The timeout counts the stage's realTime. While no level is running or the game is paused,
// nothing is tapped, but time still advances, so the loop ends.
bool Cook::PlayUntil(const std::function<bool()>& isOver, std::chrono::duration<double> timeout) {
    const double end = TheStage().realTime + timeout.count();
    while (!isOver() && TheStage().realTime < end) {
        ItemClick* station = nullptr;
        if (GameManage::Instance() && GameSetting.isStartGame && !GameSetting.isOnPause) station = NextTap();
        bool isBurnt = station && station->_clock && station->_clock->IsBurnt();
        int taps = !station ? 0 : isBurnt ? 2 : 1;  // a double tap throws burnt food away
        for (; taps > 0; --taps) play.Tap(TapPosition(*station));
        play.AdvanceUntil(isOver, nextDelay());
        auto hasArrived = [&] {
            auto chef = CharacterObject::Instance();
            return isOver() || !chef || chef->ListTypePos.empty();
        };
        // A tap while she is still walking would be chosen from an outdated view of the kitchen.
        // The limit keeps a chef who never arrives from using up the whole timeout.
        play.AdvanceUntil(hasArrived, 5s);
    }
    return isOver();
}

void Cook::ReadKitchen() {
    guests.clear();
    stations.clear();
    for (auto& guest : GameSetting.LstCustomerCreate)
        if (guest && guest->isOrder && !guest->isServe && !guest->cusfollow) guests.push_back(guest.Get());
    std::ranges::sort(guests, {}, [](CustomerObject* guest) { return guest->StatusObj->TimeLest->timeTemp; });
    for (auto& station : GameManage::Instance()->LstItemClick)
        if (station && station->IsOpen()) stations.push_back(station.Get());
    // A multiset, because two equal dishes can serve two orders. An empty hand is 0 and is left
    // out.
    unclaimed.clear();
    for (int dish : ChefsHands().dishes)
        if (dish) unclaimed.insert(dish);
}

// The first method that names a station wins. The order matters for the data, too: FetchDish
// removes claimed dishes from `unclaimed`, so ServeWholeOrder must come before it and PutAway,
// which wants only the rest, after it.
ItemClick* Cook::NextTap() {
    ReadKitchen();
    for (auto next : {&Cook::ClearBurntPan, &Cook::RescueFood, &Cook::FillPan, &Cook::AssembleDish,
                      &Cook::ServeWholeOrder, &Cook::FetchDish, &Cook::ServePartOfOrder, &Cook::PutAway})
        if (ItemClick* station = (this->*next)()) return station;
    return nullptr;
}

ItemClick* Cook::ClearBurntPan() {
    if (HasRule(LEVEL_TYPE::NO_RECYLE)) return nullptr;
    for (ItemClick* station : stations)
        if (station->_clock && station->_clock->IsBurnt()) return station;
    return nullptr;
}

// Takes food that guests want off the heat before it burns.
ItemClick* Cook::RescueFood() {
    if (ChefsHands().FreeHand() < 0) return nullptr;
    for (ItemClick* station : stations)
        if (IsAboutToBurn(*station) && IsWanted(station->idFood ? station->idFood : FoodCookedIn(*station)))
            return station;
    return nullptr;
}

// Starts the food that guests are waiting for, the least patient first. Then starts one portion of each food in
// advance, unless several foods share the same pans.
ItemClick* Cook::FillPan() {
    auto hasRoom = [](ItemClick* box) {
        return std::ranges::any_of(box->pans, [](auto& pan) { return pan && pan->IsFree(); });
    };
    // A copy, since the claims made below must not affect the methods that run later.
    std::multiset<int> available = unclaimed;  // in the chef's hands, on trays and boards, and in pans
    for (ItemClick* station : stations) {
        // A pan that can burn food counts as soon as it is in use, even if its food is unfinished.
        // Otherwise the same order would fill a second pan.
        const bool cooks = station->_clock && station->_clock->burns;
        if (cooks ? !station->_clock->IsFree() && !station->_clock->IsBurnt() : station->idFood != 0)
            available.insert(station->idFood ? station->idFood : FoodCookedIn(*station));
    }
    for (CustomerObject* guest : guests)
        for (int dish : guest->ProductID)
            for (ItemClick* box : stations) {
                const int food = FoodPutIntoPans(*box);
                // A dish can need food from several boxes, so each box is checked separately for
                // the same dish.
                if (!food || !IsMadeOf(dish, food)) continue;
                // Searches backwards: finished food has higher numbers than plain food and is preferred.
                auto match = std::find_if(available.rbegin(), available.rend(), [&](int item) {
                    return IsMadeOf(dish, item) && IsMadeOf(item, food);
                });
                // A reverse iterator's base() is one element further on, hence std::next. Erasing
                // the item keeps a second order from relying on it. If food 3 becomes dish 31 and
                // both are available, an order for 31 claims the 31 and leaves the 3 for another
                // guest.
                if (match != available.rend()) available.erase(std::next(match).base());
                else if (hasRoom(box)) return box;
            }
    if (HasRule(LEVEL_TYPE::NO_BURN)) return nullptr;
    for (ItemClick* box : stations) {
        const int food = FoodPutIntoPans(*box);
        auto sharesPans = [&](ItemClick* other) {
            return other != box && FoodPutIntoPans(*other) && other->pans[0] == box->pans[0];
        };
        // What guests claimed above is already gone from `available`, so this looks for a spare
        // portion beyond their orders.
        auto isMadeOfFood = [&](int item) { return IsMadeOf(item, food); };
        if (food && hasRoom(box) && std::ranges::none_of(stations, sharesPans) &&
            std::ranges::none_of(available, isMadeOfFood))
            return box;
    }
    return nullptr;
}

// Takes the next step towards the first dish that is assembled on a board and is neither ready nor in progress.
ItemClick* Cook::AssembleDish() {
    std::multiset<int> available = unclaimed;
    std::vector<ItemClick*> boards;
    for (ItemClick* station : stations)
        if (station->does == Verb::Bake) boards.push_back(station);
        else if (station->idFood > 0 && !(station->_clock && station->_clock->IsBurnt()))
            available.insert(station->idFood);
    for (CustomerObject* guest : guests)
        for (int dish : guest->ProductID) {
            // A finished dish is claimed first. Failing that, a board that holds the complete dish
            // is tapped if one of its pans is free. Only then is the next ingredient looked for.
            if (auto match = available.find(dish); match != available.end()) {
                available.erase(match);
            } else if (auto board = std::ranges::find(boards, dish, &ItemClick::idFood); board != boards.end()) {
                if (std::ranges::any_of((*board)->pans, [](auto& pan) { return pan && pan->IsFree(); }))
                    return *board;
                // Removing the board also keeps a second order for the same dish from counting it
                // again.
                boards.erase(board);  // it is waiting for an oven
            } else if (ItemClick* station = NextStationForBoard(dish)) {
                return station;
            }
        }
    return nullptr;
}

// Goes backwards through the recipes. If 1 is made from nothing and 12 from 1, a request for 12
// returns the second station when an open board holds 1, and otherwise asks for 1, which needs a
// board with 0 on it. The depth limit ends the search if recipes form a circle.
ItemClick* Cook::NextStationForBoard(int dish, int depth) {
    if (depth > 6) return nullptr;
    for (ItemClick* station : stations)
        for (auto [from, to] : station->makes) {
            if (to != dish || station->boards.empty()) continue;
            for (auto& board : station->boards)
                if (board && board->IsOpen() && board->idFood == from) return station;
            if (from != 0) return NextStationForBoard(from, depth + 1);
        }
    return nullptr;
}

ItemClick* Cook::ServeWholeOrder() {
    for (CustomerObject* guest : guests) {
        std::multiset<int> missing(guest->ProductID.begin(), guest->ProductID.end());
        // Both sides are sorted multisets, as std::ranges::includes requires, and duplicates
        // count: an order of 5 and 5 needs two dishes 5.
        if (std::ranges::includes(unclaimed, missing)) return guest->Place();
    }
    return nullptr;
}

ItemClick* Cook::FetchDish() {
    for (CustomerObject* guest : guests)
        for (int dish : guest->ProductID) {
            // With 5 in her hands and an order of 5 and 6, the 5 is claimed and the search goes on
            // for 6. A later guest who wants 5 then needs another one.
            if (auto match = unclaimed.find(dish); match != unclaimed.end()) unclaimed.erase(match);
            else if (ItemClick* station = NextStationForDish(dish)) return station;
        }
    return nullptr;
}

ItemClick* Cook::NextStationForDish(int dish, int depth) {
    if (depth > 6) return nullptr;
    const bool hasFreeHand = ChefsHands().FreeHand() >= 0;
    // A dish that already exists is preferred to making a new one.
    for (ItemClick* station : stations)
        if ((station->does == Verb::Tray || (station->IsContainer() && IsReady(*station))) &&
            station->idFood == dish && hasFreeHand)
            return station;
    for (ItemClick* station : stations)
        for (auto [from, to] : station->makes) {
            // Stations that work on boards are left to NextStationForBoard.
            if (to != dish || !IsReady(*station) || !station->boards.empty()) continue;
            if (from != 0) {
                if (unclaimed.contains(from)) {
                    // The station itself decides which hand it adds to. If that is not the
                    // intended dish, the tap is made only if no guest wants the dish that would
                    // change.
                    int extendedDish = DishToExtend(*station);
                    if (extendedDish == from || !IsWanted(extendedDish)) return station;
                    continue;  // it would spoil the dish in the chef's other hand
                }
                // The base isn't in her hands yet, so the step that leads to it comes first.
                if (ItemClick* step = NextStationForDish(from, depth + 1)) return step;
                continue;
            }
            if (hasFreeHand) return station;
        }
    return nullptr;
}

ItemClick* Cook::ServePartOfOrder() {
    for (CustomerObject* guest : guests)
        for (int dish : guest->ProductID)
            if (ChefsHands().Find(dish) >= 0) return guest->Place();
    return nullptr;
}

// Puts unclaimed food on a free tray or, if both of the chef's hands are full, into the bin. Otherwise takes food
// off the heat before it burns.
ItemClick* Cook::PutAway() {
    ItemClick *tray = nullptr, *bin = nullptr;
    for (ItemClick* station : stations) {
        if (station->does == Verb::Tray && !station->idFood) tray = station;
        if (station->does == Verb::Trash && !HasRule(LEVEL_TYPE::NO_RECYLE)) bin = station;
    }
    if (std::ranges::any_of(unclaimed, [](int dish) { return dish > 0; }) && tray) return tray;
    // Returns null if there is no bin or the level forbids its use. Past this line a hand is free
    // to take food from a pan.
    if (ChefsHands().FreeHand() < 0) return bin;
    // Unlike RescueFood, this also takes food that no guest wants.
    for (ItemClick* station : stations)
        if (IsAboutToBurn(*station)) return station;
    return nullptr;
}

bool Cook::IsWanted(int food) const {
    return std::ranges::any_of(guests, [&](CustomerObject* guest) {
        return std::ranges::any_of(guest->ProductID, [&](int dish) { return IsMadeOf(dish, food); });
    });
}

// With recipes from 1 to 12 and from 12 to 123, dish 123 is made of 12, of 1 and of itself.
// Recipes that start from nothing are skipped, so 0 is part of no other dish. Only open stations
// are searched, and beyond the depth limit only equality counts, which ends circular recipes.
bool Cook::IsMadeOf(int dish, int food, int depth) const {
    if (dish == food || depth > 6) return dish == food;
    for (ItemClick* station : stations)
        for (auto [from, to] : station->makes)
            if (to == dish && from != 0 && IsMadeOf(from, food, depth + 1)) return true;
    return false;
}
