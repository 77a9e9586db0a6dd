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

ItemClick* BoxOf(const ItemClick& pan) {
    for (auto& box : Places())
        if (box && std::ranges::any_of(box->pans, [&](auto& one) { return one.Get() == &pan; }))
            return box.Get();
    return nullptr;
}

bool ComesFromAMachine(int dish) {
    return std::ranges::any_of(
        Places(), [&](auto& place) { return place && place->machine && place->machine->gives == dish; });
}

// One way to make a dish: a box puts it into its pans, a pan cooks what its box put there, or a station adds to
// `from`.
struct Maker {
    ItemClick& place;
    ItemClick* box;  // the box that fills it; null: `place` itself is tapped
    int from;        // the dish it adds to; 0: none
};
std::vector<Maker> MakersOf(int dish) {
    std::vector<Maker> makers;
    for (auto& place : Places()) {
        if (!place || !place->IsOpen()) continue;
        if (place->puts == dish) makers.push_back({*place->pans[0], place.Get(), 0});
        for (auto [from, to] : place->makes) {
            if (to != dish) continue;
            ItemClick* box = BoxOf(*place);
            if (from == 0 || !box)
                makers.push_back({*place, box, from});  // cooked food is picked up before it is added to anything
        }
    }
    return makers;
}

// The stations up to the point where the dish is in the chef's hand, or on the board where it is put together.
std::vector<ItemClick*> Making(int dish, bool usesTrays) {
    for (auto& place : Places())
        if (usesTrays && place && place->does == Verb::Tray && place->idFood == dish) return {place.Get()};
    for (auto [place, box, from] : MakersOf(dish)) {
        if (box) return {box, nullptr, box->FreePan() ? box->FreePan() : &place};
        std::vector<ItemClick*> way;
        if (from != 0 && !ComesFromAMachine(from)) {
            way = Making(from, usesTrays);
            if (way.empty()) continue;
        }
        way.push_back(&place);
        return way;
    }
    return {};
}

NextTap WhenCooked(ItemClick& pan) {
    if (pan._clock && !pan._clock->IsCooked()) return {nullptr, true};
    return {&pan};
}

// The next tap for a dish from the pans of a box; dish 0: the pans cook only one thing. If all pans are in use for
// something else, that is taken out.
NextTap FromPans(ItemClick& box, int dish) {
    NextTap next;
    for (auto& pan : box.pans) {
        if (!pan || !pan->_clock || pan->_clock->IsFree() || (dish && pan->idFood != dish)) continue;
        if (next = WhenCooked(*pan); next.place) return next;
    }
    if (next.waits) return next;
    if (box.FreePan()) return {&box};
    for (auto& pan : box.pans)
        for (ItemClick* half : {pan.Get(), pan ? pan->otherHalf.Get() : nullptr}) {
            if (!half || !half->_clock || half->_clock->IsFree()) continue;
            if (next = WhenCooked(*half); next.place) return next;
        }
    return next;
}

NextTap Towards(int dish);

// Whether the dish that a recipe adds to is in the chef's hands or on a board.
bool IsThere(const ItemClick& place, int from) {
    if (place.onto.empty()) return from == 0 || CharacterObject::Instance()->hands.Find(from) >= 0;
    return std::ranges::any_of(
        place.onto, [&](auto& board) { return board && board->IsOpen() && board->idFood == from; });
}

NextTap By(ItemClick& place, int from) {
    if (place.machine && !place.machine->FullCup()) return {nullptr, true};
    if (IsThere(place, from)) return {&place};
    return from ? Towards(from) : NextTap{};
}

// The next tap on the way to the dish in the chef's hand. Whatever has been started is continued first.
NextTap Towards(int dish) {
    NextTap next;
    for (auto& place : Places()) {
        if (!place || place->idFood != dish) continue;
        next = place->does == Verb::Bake ? FromPans(*place, dish) : WhenCooked(*place);
        if (next.place) return next;
    }
    if (next.waits) return next;
    const std::vector<Maker> makers = MakersOf(dish);
    for (bool begun : {true, false})
        for (auto [place, box, from] : makers) {
            if (begun && (from == 0 || !IsThere(place, from))) continue;
            next = box ? FromPans(*box, box->puts) : By(place, from);
            if (next.place || next.waits) return next;
        }
    return {nullptr, ComesFromAMachine(dish)};
}
}

NextTap NextFor(const CustomerObject& guest) {
    auto chef = CharacterObject::Instance();
    if (!chef || !guest.Place()) return {};
    Hands left = chef->hands;
    int missing = 0;
    for (int dish : guest.ProductID) {
        const int hand = left.Find(dish);
        if (hand >= 0) left.dish[static_cast<size_t>(hand)] = 0;
        else if (!missing) missing = dish;
    }
    if (!missing) return {guest.Place()};
    const NextTap next = Towards(missing);
    if (!next.place || chef->Can(*next.place)) return next;
    if (guest.Wants(chef->hands)) return {guest.Place()};
    // Her hands are full: first empty one onto a tray or into the bin. Half-made dishes can't go on a tray.
    const bool isFull = chef->hands.Free() < 0;
    for (Verb relief : {Verb::Tray, Verb::Trash})
        for (auto& place : Places()) {
            if (!isFull || !place || place->does != relief || place->idFood || !chef->Can(*place)) continue;
            if (relief == Verb::Tray || !Forbids(LEVEL_TYPE::NO_RECYLE)) return {place.Get()};
        }
    return {};
}

std::vector<ItemClick*> WayTo(int dish, bool usesTrays) {
    if (!GameManage::Instance()) return {};
    std::vector<ItemClick*> way = Making(dish, usesTrays);
    if (way.empty() || way.back()->onto.empty()) return way;
    ItemClick* board = way.back()->onto[0].Get();
    way.push_back(board);
    if (board && !board->pans.empty())
        way.insert(way.end(), {nullptr, board->FreePan() ? board->FreePan() : board->pans[0].Get()});
    return way;
}
