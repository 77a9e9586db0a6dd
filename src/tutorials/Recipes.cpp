#include "tutorials/Recipes.h"

#include <algorithm>

#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "kitchen/DrinkMachine.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/GuestPlace.h"
#include "state/LevelRules.h"

namespace {
const std::vector<Ref<ItemClick>>& AllPlaces() { return GameManage::Instance()->LstItemClick; }

constexpr ItemClick* WaitUntilCooked = nullptr;  // an entry in a list of places to tap

// The box of raw food, or the board, from which this pan is filled; null if `place` isn't a pan.
ItemClick* BoxOf(const ItemClick& place) {
    for (auto& box : AllPlaces())
        if (box && std::ranges::any_of(box->pans, [&](auto& pan) { return pan.Get() == &place; }))
            return box.Get();
    return nullptr;
}

bool IsFromMachine(int dish) {
    return std::ranges::any_of(
        AllPlaces(), [&](auto& place) { return place && place->machine && place->machine->dishInCup == dish; });
}

// A step that completes a dish: a pan cooks it, or an ingredient is added to the dish `from`.
struct LastStep {
    ItemClick& place;
    ItemClick* box;  // the box that fills this pan; null: `place` isn't a pan
    int from;        // 0: this is also the first step
};
std::vector<LastStep> LastStepsOf(int dish) {
    std::vector<LastStep> steps;
    for (auto& place : AllPlaces()) {
        if (!place || !place->IsOpen()) continue;
        if (place->dishForPans == dish) steps.push_back({*place->pans[0], place.Get(), 0});
        for (auto [from, to] : place->recipes) {
            if (to != dish) continue;
            // The chef could also add a patty from the pan to the bun in her hands. The tutorials teach only the
            // other order: the patty first, then the bun.
            ItemClick* box = BoxOf(*place);
            if (from == 0 || !box) steps.push_back({*place, box, from});
        }
    }
    return steps;
}

// The places to tap until the dish is in the chef's hand, or on the board where it is assembled.
// PlacesToTapFor adds the tap on that board.
std::vector<ItemClick*> FindPlaces(int dish, bool usesTrays) {
    for (auto& place : AllPlaces())
        if (usesTrays && place && place->action == PlaceAction::Tray && place->idFood == dish)
            return {place.Get()};
    for (auto [place, box, from] : LastStepsOf(dish)) {
        if (box) return {box, WaitUntilCooked, box->FreePan() ? box->FreePan() : &place};
        std::vector<ItemClick*> places;
        if (from != 0 && !IsFromMachine(from)) {  // the machine puts its dishes on the boards by itself
            places = FindPlaces(from, usesTrays);
            if (places.empty()) continue;
        }
        places.push_back(&place);
        return places;
    }
    return {};
}

NextTap TapWhenCooked(ItemClick& pan) {
    if (pan._clock && !pan._clock->IsCooked()) return {.isWaiting = true};
    return {&pan};
}

// The next tap for a dish that is cooked in the pans of this box; `dish` 0: the only one they make. If all
// pans are in use for other food, this is the tap that empties one.
NextTap NextTapForPans(ItemClick& box, int dish) {
    NextTap next;
    for (auto& pan : box.pans) {
        if (!pan || !pan->_clock || pan->_clock->IsFree() || (dish && pan->idFood != dish)) continue;
        if (next = TapWhenCooked(*pan); next.place) return next;
    }
    if (next.isWaiting) return next;
    if (box.FreePan()) return {&box};
    for (auto& pan : box.pans)  // the other half of a grill can block a pan, too
        for (ItemClick* half : {pan.Get(), pan ? pan->otherHalf.Get() : nullptr}) {
            if (!half || !half->_clock || half->_clock->IsFree()) continue;
            if (next = TapWhenCooked(*half); next.place) return next;
        }
    return next;
}

NextTap NextTapForDish(int dish);

// Whether the dish `from`, to which a recipe adds an ingredient, is in the chef's hands or on a board. `from` 0:
// whether a new dish can be started, which needs an empty board if this place works with boards.
bool IsBaseReady(const ItemClick& place, int from) {
    if (place.boards.empty()) return from == 0 || CharacterObject::Instance()->hands.HandWith(from) >= 0;
    return std::ranges::any_of(
        place.boards, [&](auto& board) { return board && board->IsOpen() && board->idFood == from; });
}

NextTap NextTapForRecipe(ItemClick& place, int from) {
    if (place.machine && !place.machine->FullCup()) return {.isWaiting = true};
    if (IsBaseReady(place, from)) return {&place};
    return from ? NextTapForDish(from) : NextTap{};
}

// The next tap that leads to this dish in the chef's hand. A dish that has been started comes before a new one.
NextTap NextTapForDish(int dish) {
    NextTap next;
    for (auto& place : AllPlaces()) {
        if (!place || place->idFood != dish) continue;
        // On a board with the action Bake, the dish must still be baked. Elsewhere, the chef can pick it up as soon
        // as it is cooked.
        next = place->action == PlaceAction::Bake ? NextTapForPans(*place, dish) : TapWhenCooked(*place);
        if (next.place) return next;
    }
    if (next.isWaiting) return next;
    const std::vector<LastStep> lastSteps = LastStepsOf(dish);
    for (bool onlyStarted : {true, false})
        for (auto [place, box, from] : lastSteps) {
            if (onlyStarted && (from == 0 || !IsBaseReady(place, from))) continue;
            next = box ? NextTapForPans(*box, box->dishForPans) : NextTapForRecipe(place, from);
            if (next.place || next.isWaiting) return next;
        }
    return {.isWaiting = IsFromMachine(dish)};
}
}

NextTap NextTapFor(const CustomerObject& guest) {
    auto chef = CharacterObject::Instance();
    if (!chef || !guest.Place()) return {};
    Hands remaining = chef->hands;
    int missingDish = 0;  // the first ordered dish that she doesn't hold; 0: she holds them all
    for (int dish : guest.ProductID) {
        const int hand = remaining.HandWith(dish);
        if (hand >= 0) remaining.dishes[static_cast<size_t>(hand)] = 0;
        else if (!missingDish) missingDish = dish;
    }
    if (!missingDish) return {guest.Place()};
    const NextTap next = NextTapForDish(missingDish);
    if (!next.place || chef->CanUse(*next.place)) return next;
    if (guest.Wants(chef->hands)) return {guest.Place()};
    // If her hands are full, a dish must first go on a tray or, unless the level forbids it, into the bin. Half-made
    // dishes can't go on a tray.
    const bool isFull = chef->hands.FreeHand() < 0;
    for (PlaceAction action : {PlaceAction::Tray, PlaceAction::Trash})
        for (auto& place : AllPlaces()) {
            if (!isFull || !place || place->action != action || place->idFood || !chef->CanUse(*place))
                continue;
            if (action == PlaceAction::Tray || !HasRule(LEVEL_TYPE::NO_RECYLE)) return {place.Get()};
        }
    return {};
}

std::vector<ItemClick*> PlacesToTapFor(int dish, bool usesTrays) {
    if (!GameManage::Instance()) return {};
    std::vector<ItemClick*> places = FindPlaces(dish, usesTrays);
    if (places.empty() || places.back()->boards.empty()) return places;
    ItemClick* board = places.back()->boards[0].Get();
    places.push_back(board);
    if (board && !board->pans.empty())  // the tap on the board puts the dish into a pan, where it must be baked
        places.insert(places.end(),
                      {WaitUntilCooked, board->FreePan() ? board->FreePan() : board->pans[0].Get()});
    return places;
}
