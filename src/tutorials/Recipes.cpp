#include "tutorials/Recipes.h"

#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "kitchen/DrinkMachine.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/GuestPlace.h"
#include "state/LevelRules.h"

namespace {
const std::vector<Ref<ItemClick>>& Places() { return GameManage::Instance()->LstItemClick; }

// The box of raw food, or the board, from which this pan is filled; null if `pan` is another kind of place.
ItemClick* BoxOf(const ItemClick& pan) {
    for (auto& box : Places())
        if (box && std::ranges::any_of(box->pans, [&](auto& boxPan) { return boxPan.Get() == &pan; }))
            return box.Get();
    return nullptr;
}

bool IsFromMachine(int dish) {
    return std::ranges::any_of(
        Places(), [&](auto& place) { return place && place->machine && place->machine->dishInCup == dish; });
}

// One way to make a dish: a pan cooks it, or an ingredient is added to the dish `from`.
struct Maker {
    ItemClick& place;
    ItemClick* box;  // the box that fills this pan; null: `place` is no pan
    int from;        // 0: the dish starts here
};
std::vector<Maker> MakersOf(int dish) {
    std::vector<Maker> makers;
    for (auto& place : Places()) {
        if (!place || !place->IsOpen()) continue;
        if (place->dishForPans == dish) makers.push_back({*place->pans[0], place.Get(), 0});
        for (auto [from, to] : place->recipes) {
            if (to != dish) continue;
            // Ignores recipes that add food from a pan to a dish in the chef's hands: she picks up the food first.
            ItemClick* box = BoxOf(*place);
            if (from == 0 || !box) makers.push_back({*place, box, from});
        }
    }
    return makers;
}

// The places to tap until the dish is in the chef's hand, or on the board where it is assembled.
std::vector<ItemClick*> FindPlaces(int dish, bool usesTrays) {
    for (auto& place : Places())
        if (usesTrays && place && place->action == PlaceAction::Tray && place->idFood == dish)
            return {place.Get()};
    for (auto [place, box, from] : MakersOf(dish)) {
        constexpr ItemClick* UntilCooked = nullptr;
        if (box) return {box, UntilCooked, box->FreePan() ? box->FreePan() : &place};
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

NextTap WhenCooked(ItemClick& pan) {
    if (pan._clock && !pan._clock->IsCooked()) return {.isWaiting = true};
    return {&pan};
}

// The next tap for a dish that is cooked in the pans of this box; `dish` 0: the only one they make. If all
// pans are in use for other food, this is the tap that empties one.
NextTap FromPans(ItemClick& box, int dish) {
    NextTap next;
    for (auto& pan : box.pans) {
        if (!pan || !pan->_clock || pan->_clock->IsFree() || (dish && pan->idFood != dish)) continue;
        if (next = WhenCooked(*pan); next.place) return next;
    }
    if (next.isWaiting) return next;
    if (box.FreePan()) return {&box};
    for (auto& pan : box.pans)
        for (ItemClick* half : {pan.Get(), pan ? pan->otherHalf.Get() : nullptr}) {
            if (!half || !half->_clock || half->_clock->IsFree()) continue;
            if (next = WhenCooked(*half); next.place) return next;
        }
    return next;
}

NextTap TapTowards(int dish);

// Whether the dish that a recipe adds to is in the chef's hands or on a board.
bool IsBaseReady(const ItemClick& place, int from) {
    if (place.boards.empty()) return from == 0 || CharacterObject::Instance()->hands.Find(from) >= 0;
    return std::ranges::any_of(
        place.boards, [&](auto& board) { return board && board->IsOpen() && board->idFood == from; });
}

NextTap TapOn(ItemClick& place, int from) {
    if (place.machine && !place.machine->FullCup()) return {.isWaiting = true};
    if (IsBaseReady(place, from)) return {&place};
    return from ? TapTowards(from) : NextTap{};
}

// The next tap that leads to this dish in the chef's hand. Prefers a dish that has been started to a new one.
NextTap TapTowards(int dish) {
    NextTap next;
    for (auto& place : Places()) {
        if (!place || place->idFood != dish) continue;
        next = place->action == PlaceAction::Bake ? FromPans(*place, dish) : WhenCooked(*place);
        if (next.place) return next;
    }
    if (next.isWaiting) return next;
    const std::vector<Maker> makers = MakersOf(dish);
    for (bool isStarted : {true, false})
        for (auto [place, box, from] : makers) {
            if (isStarted && (from == 0 || !IsBaseReady(place, from))) continue;
            next = box ? FromPans(*box, box->dishForPans) : TapOn(place, from);
            if (next.place || next.isWaiting) return next;
        }
    return {.isWaiting = IsFromMachine(dish)};
}
}

NextTap NextTapFor(const CustomerObject& guest) {
    auto chef = CharacterObject::Instance();
    if (!chef || !guest.Place()) return {};
    Hands remaining = chef->hands;
    int missing = 0;  // the first ordered dish that she doesn't hold; 0: she holds them all
    for (int dish : guest.ProductID) {
        const int hand = remaining.Find(dish);
        if (hand >= 0) remaining.dishes[static_cast<size_t>(hand)] = 0;
        else if (!missing) missing = dish;
    }
    if (!missing) return {guest.Place()};
    const NextTap next = TapTowards(missing);
    if (!next.place || chef->CanUse(*next.place)) return next;
    if (guest.Wants(chef->hands)) return {guest.Place()};
    // If her hands are full, a dish must first go on a tray or, unless the level forbids it, into the bin. Half-made
    // dishes can't go on a tray.
    const bool isFull = chef->hands.FreeHand() < 0;
    for (PlaceAction action : {PlaceAction::Tray, PlaceAction::Trash})
        for (auto& place : Places()) {
            if (!isFull || !place || place->action != action || place->idFood || !chef->CanUse(*place))
                continue;
            if (action == PlaceAction::Tray || !HasRule(LEVEL_TYPE::NO_RECYLE)) return {place.Get()};
        }
    return {};
}

std::vector<ItemClick*> PlacesFor(int dish, bool usesTrays) {
    if (!GameManage::Instance()) return {};
    std::vector<ItemClick*> places = FindPlaces(dish, usesTrays);
    if (places.empty() || places.back()->boards.empty()) return places;
    ItemClick* board = places.back()->boards[0].Get();
    places.push_back(board);
    if (board && !board->pans.empty())  // the tap on the board puts the dish into a pan, where it must be baked
        places.insert(places.end(), {nullptr, board->FreePan() ? board->FreePan() : board->pans[0].Get()});
    return places;
}
