#include "support/KitchenBot.h"

#include <algorithm>
#include <iterator>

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

// A recipe is a pair {from, to}: at its place, the dish `from` becomes the dish `to`. If `from` is 0, the chef needs
// no other dish for `to`.
namespace {
constexpr int MaxDepth = 6;  // of a search through recipes: more steps than any dish takes

Hands& ChefsHands() { return CharacterObject::Instance()->hands; }
bool IsReady(const ItemClick& place) {
    if (place.IsContainer() && !place._clock)
        return place.idFood > 0;  // half-made dishes have negative ids and can only be taken out of pans
    return place.machine  ? place.machine->FullCup() != nullptr
           : place._clock ? place._clock->IsCooked()
                          : true;
}
bool IsAboutToBurn(const ItemClick& pan) {
    const ClockManage* clock = pan._clock.Get();
    return clock && clock->burns && clock->IsCooked() && clock->time > clock->TimeCook + clock->TimeBurnt / 2;
}
// The dish in the chef's hands that gets the ingredient if she uses this place; 0 if there is none.
int DishToExtend(const ItemClick& place) {
    int hand = CharacterObject::Instance()->FindRecipe(place).hand;
    return hand < 0 ? 0 : ChefsHands().dishes[static_cast<size_t>(hand)];
}
int FoodCookedIn(const ItemClick& pan) {
    for (auto [from, to] : pan.recipes)
        if (from == 0) return to;
    return 0;
}
// Another guest in front may cover a guest's place. The player then taps the order bubble.
Vec2 TapPosition(const ItemClick& place) {
    Vec2 centre = place.node().ToCanvas() * place.node().Bounds().Centre();
    CustomerObject* guest = GuestAt(place);
    if (!guest || !guest->StatusObj || TheInput().TopmostTargetAt(centre) == &place) return centre;
    return guest->StatusObj->node().CanvasPosition();
}
int FoodPutIntoPans(const ItemClick& box) {  // 0 if this box fills no pans
    if (box.action != PlaceAction::StartPan || box.pans.empty() || !box.pans[0]) return 0;
    return box.dishForPans ? box.dishForPans : FoodCookedIn(*box.pans[0]);
}
}

bool KitchenBot::PlayUntil(const std::function<bool()>& isOver, std::chrono::duration<double> timeout) {
    const double end = TheStage().realTime + timeout.count();
    while (!isOver() && TheStage().realTime < end) {
        ItemClick* place = nullptr;
        if (GameManage::Instance() && GameSetting.isStartGame && !GameSetting.isOnPause) place = NextTap();
        bool isBurnt = place && place->_clock && place->_clock->IsBurnt();
        int taps = !place ? 0 : isBurnt ? 2 : 1;  // a double tap throws burnt food away
        for (; taps > 0; --taps) play.Tap(TapPosition(*place));
        play.AdvanceUntil(isOver, nextDelay());
        auto hasArrived = [&] {
            auto chef = CharacterObject::Instance();
            return isOver() || !chef || chef->ListTypePos.empty();
        };
        play.AdvanceUntil(hasArrived, 5s);
    }
    return isOver();
}

void KitchenBot::ReadKitchen() {
    guests.clear();
    places.clear();
    // `cusfollow` marks the second guest at a table for two, who shares the order of the first.
    for (auto& guest : GameSetting.LstCustomerCreate)
        if (guest && guest->isOrder && !guest->isServe && !guest->cusfollow) guests.push_back(guest.Get());
    std::ranges::sort(guests, {}, [](CustomerObject* guest) { return guest->StatusObj->TimeLest->timeTemp; });
    for (auto& place : GameManage::Instance()->LstItemClick)
        if (place && place->IsOpen()) places.push_back(place.Get());
    unclaimedDishes.clear();
    for (int dish : ChefsHands().dishes)
        if (dish) unclaimedDishes.insert(dish);
}

ItemClick* KitchenBot::NextTap() {
    ReadKitchen();
    for (auto next : {&KitchenBot::ClearBurntPan, &KitchenBot::TakeFoodBeforeItBurns, &KitchenBot::FillPan,
                      &KitchenBot::AssembleDish, &KitchenBot::ServeWholeOrder, &KitchenBot::FetchDish,
                      &KitchenBot::ServePartOfOrder, &KitchenBot::PutAwaySurplusFood})
        if (ItemClick* place = (this->*next)()) return place;
    return nullptr;
}

ItemClick* KitchenBot::ClearBurntPan() {
    if (HasRule(LEVEL_TYPE::NO_RECYLE)) return nullptr;  // nothing may be thrown away
    for (ItemClick* place : places)
        if (place->_clock && place->_clock->IsBurnt()) return place;
    return nullptr;
}

// Takes food that guests want off the heat before it burns.
ItemClick* KitchenBot::TakeFoodBeforeItBurns() {
    if (ChefsHands().FreeHand() < 0) return nullptr;
    for (ItemClick* place : places)
        if (IsAboutToBurn(*place) && IsWanted(place->idFood ? place->idFood : FoodCookedIn(*place)))
            return place;
    return nullptr;
}

// Starts the food that guests are waiting for. If there is enough of it, starts a spare portion of a food that has
// run out, unless other foods need the same pans.
ItemClick* KitchenBot::FillPan() {
    auto hasRoom = [](ItemClick* box) {
        return std::ranges::any_of(box->pans, [](auto& pan) { return pan && pan->IsFree(); });
    };
    std::multiset<int> available = unclaimedDishes;  // in the chef's hands, on trays and boards, and in pans
    for (ItemClick* place : places) {
        const bool isPan = place->_clock && place->_clock->burns;
        if (isPan ? !place->_clock->IsFree() && !place->_clock->IsBurnt() : place->idFood != 0)
            available.insert(place->idFood ? place->idFood : FoodCookedIn(*place));
    }
    // With a booster that speeds up cooking, players start food only for the next guest. There is no need to start the
    // rest early, and it would burn sooner than usual.
    const bool onlyForNextGuest = !cooksAhead || GameSetting.QuickPans() || GameSetting.isUsingFaskcook;
    for (CustomerObject* guest : guests)
        for (int dish : guest->ProductID)
            for (ItemClick* box : places) {
                const int food = FoodPutIntoPans(*box);
                if (!food || !IsMadeOf(dish, food)) continue;
                // Searches backwards, to prefer finished food: its ids are higher than those of plain food.
                auto match = std::find_if(available.rbegin(), available.rend(), [&](int existing) {
                    return IsMadeOf(dish, existing) && IsMadeOf(existing, food);
                });
                if (match != available.rend()) available.erase(std::next(match).base());
                else if (hasRoom(box) && (!onlyForNextGuest || guest == guests.front())) return box;
            }
    if (onlyForNextGuest || HasRule(LEVEL_TYPE::NO_BURN) || HasRule(LEVEL_TYPE::NO_RECYLE))
        return nullptr;  // food made in advance may burn, and then it may have to stay in the pan
    for (ItemClick* box : places) {
        const int food = FoodPutIntoPans(*box);
        auto sharesPans = [&](ItemClick* other) {
            return other != box && FoodPutIntoPans(*other) && other->pans[0] == box->pans[0];
        };
        auto isMadeOfFood = [&](int existing) { return IsMadeOf(existing, food); };
        if (food && hasRoom(box) && std::ranges::none_of(places, sharesPans) &&
            std::ranges::none_of(available, isMadeOfFood))
            return box;
    }
    return nullptr;
}

// Works on the first ordered dish that is made on a board. Skips dishes that are ready, in an oven or waiting for a
// free oven.
ItemClick* KitchenBot::AssembleDish() {
    std::multiset<int> available = unclaimedDishes;
    std::vector<ItemClick*> ovenBoards;  // a tap on them puts their dish into an oven
    for (ItemClick* place : places)
        if (place->action == PlaceAction::Bake) ovenBoards.push_back(place);
        else if (place->idFood > 0 && !(place->_clock && place->_clock->IsBurnt()))
            available.insert(place->idFood);
    for (CustomerObject* guest : guests)
        for (int dish : guest->ProductID) {
            if (!cooksAhead && guest != guests.front()) return nullptr;
            if (auto match = available.find(dish); match != available.end()) {
                available.erase(match);
            } else if (auto board = std::ranges::find(ovenBoards, dish, &ItemClick::idFood);
                       board != ovenBoards.end()) {
                if (std::ranges::any_of((*board)->pans, [](auto& pan) { return pan && pan->IsFree(); }))
                    return *board;
                ovenBoards.erase(board);  // it is waiting for an oven
            } else if (ItemClick* place = NextPlaceToAssemble(dish)) {
                return place;
            }
        }
    return nullptr;
}

ItemClick* KitchenBot::NextPlaceToAssemble(int dish, int depth) {
    if (depth > MaxDepth) return nullptr;
    for (ItemClick* place : places)
        for (auto [from, to] : place->recipes) {
            if (to != dish || place->boards.empty()) continue;
            for (auto& board : place->boards)
                if (board && board->IsOpen() && board->idFood == from) return place;
            if (from != 0) return NextPlaceToAssemble(from, depth + 1);
        }
    return nullptr;
}

ItemClick* KitchenBot::ServeWholeOrder() {
    for (CustomerObject* guest : guests) {
        std::multiset<int> order(guest->ProductID.begin(), guest->ProductID.end());
        if (std::ranges::includes(unclaimedDishes, order)) return guest->Place();
    }
    return nullptr;
}

ItemClick* KitchenBot::FetchDish() {
    for (CustomerObject* guest : guests)
        for (int dish : guest->ProductID) {
            if (auto match = unclaimedDishes.find(dish); match != unclaimedDishes.end())
                unclaimedDishes.erase(match);
            else if (ItemClick* place = NextPlaceToFetch(dish)) return place;
        }
    return nullptr;
}

ItemClick* KitchenBot::NextPlaceToFetch(int dish, int depth) {
    if (depth > MaxDepth) return nullptr;
    const bool hasFreeHand = ChefsHands().FreeHand() >= 0;
    for (ItemClick* place : places)
        if ((place->action == PlaceAction::Tray || (place->IsContainer() && IsReady(*place))) &&
            place->idFood == dish && hasFreeHand)
            return place;
    for (ItemClick* place : places)
        for (auto [from, to] : place->recipes) {
            if (to != dish || !IsReady(*place) || !place->boards.empty()) continue;
            if (from != 0) {
                if (unclaimedDishes.contains(from)) {
                    int extendedDish = DishToExtend(*place);
                    if (extendedDish == from || !IsWanted(extendedDish)) return place;
                    continue;  // the ingredient would go into the dish in the chef's other hand
                }
                if (ItemClick* next = NextPlaceToFetch(from, depth + 1)) return next;
                continue;
            }
            if (hasFreeHand) return place;
        }
    return nullptr;
}

ItemClick* KitchenBot::ServePartOfOrder() {
    for (CustomerObject* guest : guests)
        for (int dish : guest->ProductID)
            if (ChefsHands().HandWith(dish) >= 0) return guest->Place();
    return nullptr;
}

// Puts unclaimed food on a free tray or, if both of the chef's hands are full, into the bin. Otherwise takes food
// off the heat before it burns.
ItemClick* KitchenBot::PutAwaySurplusFood() {
    ItemClick *tray = nullptr, *bin = nullptr;
    for (ItemClick* place : places) {
        if (place->action == PlaceAction::Tray && !place->idFood) tray = place;
        if (place->action == PlaceAction::Trash && !HasRule(LEVEL_TYPE::NO_RECYLE)) bin = place;
    }
    if (std::ranges::any_of(unclaimedDishes, [](int dish) { return dish > 0; }) && tray) return tray;
    if (ChefsHands().FreeHand() < 0) return bin;
    for (ItemClick* place : places)
        if (IsAboutToBurn(*place)) return place;
    return nullptr;
}

bool KitchenBot::IsWanted(int food) const {
    return std::ranges::any_of(guests, [&](CustomerObject* guest) {
        return std::ranges::any_of(guest->ProductID, [&](int dish) { return IsMadeOf(dish, food); });
    });
}

bool KitchenBot::IsMadeOf(int dish, int food, int depth) const {
    if (dish == food || depth > MaxDepth) return dish == food;
    for (ItemClick* place : places)
        for (auto [from, to] : place->recipes)
            if (to == dish && from != 0 && IsMadeOf(from, food, depth + 1)) return true;
    return false;
}
