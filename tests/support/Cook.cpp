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
Hands& Carried() { return CharacterObject::Instance()->hands; }
bool IsReady(const ItemClick& place) {
    if (place.Holds() && !place._clock)
        return place.idFood > 0;  // unfinished food can only be taken out of pans
    return place.machine  ? place.machine->FullCup() != nullptr
           : place._clock ? place._clock->IsCooked()
                          : true;
}
bool BurnsSoon(const ItemClick& pan) {
    const ClockManage* clock = pan._clock.Get();
    return clock && clock->burns && clock->IsCooked() && clock->time > clock->TimeCook + clock->TimeBurnt / 2;
}
// The dish in the chef's hands that this station would add its ingredient to; 0 if there is none.
int Takes(const ItemClick& place) {
    int hand = CharacterObject::Instance()->WouldMake(place).hand;
    return hand < 0 ? 0 : Carried().dish[static_cast<size_t>(hand)];
}
int FoodOf(const ItemClick& pan) {
    for (auto [from, to] : pan.makes)
        if (from == 0) return to;
    return 0;
}
// A guest in front may cover the seat. The player then taps the order of the guest who sits there.
Vec2 WhereSeen(const ItemClick& place) {
    Vec2 middle = place.node().ToCanvas() * place.node().Bounds().Centre();
    CustomerObject* guest = GuestAt(place);
    if (!guest || !guest->StatusObj || TheInput().TopmostAt(middle) == &place) return middle;
    return guest->StatusObj->node().PlaceOnCanvas();
}
int FoodFrom(const ItemClick& box) {  // the food it puts into its pans, 0 if it fills none
    if (box.does != Verb::StartPan || box.pans.empty() || !box.pans[0]) return 0;
    return box.puts ? box.puts : FoodOf(*box.pans[0]);
}
}

bool Cook::PlayUntil(const std::function<bool()>& over, std::chrono::duration<double> most) {
    const double end = TheStage().realTime + most.count();
    while (!over() && TheStage().realTime < end) {
        ItemClick* place = nullptr;
        if (GameManage::Instance() && GameSetting.isStartGame && !GameSetting.isOnPause) place = NextTap();
        bool burnt = place && place->_clock && place->_clock->IsBurnt();
        for (int taps = place ? burnt ? 2 : 1 : 0; taps > 0; --taps) play.Tap(WhereSeen(*place));
        play.AdvanceUntil(over, pause());
        auto arrived = [&] {
            auto chef = CharacterObject::Instance();
            return over() || !chef || chef->ListTypePos.empty();
        };
        play.AdvanceUntil(arrived, 5s);
    }
    return over();
}

void Cook::LookAround() {
    guests.clear();
    places.clear();
    for (auto& guest : GameSetting.LstCustomerCreate)
        if (guest && guest->isOrder && !guest->isServe && !guest->cusfollow) guests.push_back(guest.Get());
    std::ranges::sort(guests, {}, [](CustomerObject* guest) { return guest->StatusObj->TimeLest->timeTemp; });
    for (auto& place : GameManage::Instance()->LstItemClick)
        if (place && place->IsOpen()) places.push_back(place.Get());
    spare.clear();
    for (int dish : Carried().dish)
        if (dish) spare.insert(dish);
}

ItemClick* Cook::NextTap() {
    LookAround();
    for (auto next : {&Cook::ClearBurnt, &Cook::SaveFood, &Cook::FillPan, &Cook::Build, &Cook::ServeAll,
                      &Cook::Fetch, &Cook::ServeSome, &Cook::PutAway})
        if (ItemClick* place = (this->*next)()) return place;
    return nullptr;
}

ItemClick* Cook::ClearBurnt() {
    if (Forbids(LEVEL_TYPE::NO_RECYLE)) return nullptr;
    for (ItemClick* place : places)
        if (place->_clock && place->_clock->IsBurnt()) return place;
    return nullptr;
}

// Takes food that guests want off the heat before it burns.
ItemClick* Cook::SaveFood() {
    if (Carried().Free() < 0) return nullptr;
    for (ItemClick* place : places)
        if (BurnsSoon(*place) && IsWanted(place->idFood ? place->idFood : FoodOf(*place))) return place;
    return nullptr;
}

// Starts the food that guests are waiting for, the least patient first. Then starts one portion of each food in advance,
// unless several foods share the same pans.
ItemClick* Cook::FillPan() {
    auto hasRoom = [](ItemClick* box) {
        return std::ranges::any_of(box->pans, [](auto& pan) { return pan && pan->IsFree(); });
    };
    std::multiset<int> there = spare;  // in the chef's hands, on trays and boards, and in pans
    for (ItemClick* place : places) {
        const bool cooks = place->_clock && place->_clock->burns;
        if (cooks ? !place->_clock->IsFree() && !place->_clock->IsBurnt() : place->idFood != 0)
            there.insert(place->idFood ? place->idFood : FoodOf(*place));
    }
    for (CustomerObject* guest : guests)
        for (int dish : guest->ProductID)
            for (ItemClick* box : places) {
                const int food = FoodFrom(*box);
                if (!food || !IsMadeOf(dish, food)) continue;
                auto part = std::find_if(there.rbegin(), there.rend(),  // finished food rather than plain food
                                         [&](int one) { return IsMadeOf(dish, one) && IsMadeOf(one, food); });
                if (part != there.rend()) there.erase(std::next(part).base());
                else if (hasRoom(box)) return box;
            }
    if (Forbids(LEVEL_TYPE::NO_BURN)) return nullptr;
    for (ItemClick* box : places) {
        const int food = FoodFrom(*box);
        auto shares = [&](ItemClick* other) {
            return other != box && FoodFrom(*other) && other->pans[0] == box->pans[0];
        };
        auto isIt = [&](int one) { return IsMadeOf(one, food); };
        if (food && hasRoom(box) && std::ranges::none_of(places, shares) && std::ranges::none_of(there, isIt))
            return box;
    }
    return nullptr;
}

// Dishes assembled on boards: takes the next step towards the first one that is neither ready nor in progress.
ItemClick* Cook::Build() {
    std::multiset<int> there = spare;
    std::vector<ItemClick*> boards;
    for (ItemClick* place : places)
        if (place->does == Verb::Bake) boards.push_back(place);
        else if (place->idFood > 0 && !(place->_clock && place->_clock->IsBurnt()))
            there.insert(place->idFood);
    for (CustomerObject* guest : guests)
        for (int dish : guest->ProductID) {
            if (auto has = there.find(dish); has != there.end()) {
                there.erase(has);
            } else if (auto board = std::ranges::find(boards, dish, &ItemClick::idFood); board != boards.end()) {
                if (std::ranges::any_of((*board)->pans, [](auto& pan) { return pan && pan->IsFree(); }))
                    return *board;
                boards.erase(board);  // it is waiting for an oven
            } else if (ItemClick* place = TowardsBoard(dish)) {
                return place;
            }
        }
    return nullptr;
}

ItemClick* Cook::TowardsBoard(int dish, int depth) {
    if (depth > 6) return nullptr;
    for (ItemClick* place : places)
        for (auto [from, to] : place->makes) {
            if (to != dish || place->onto.empty()) continue;
            for (auto& board : place->onto)
                if (board && board->IsOpen() && board->idFood == from) return place;
            if (from != 0) return TowardsBoard(from, depth + 1);
        }
    return nullptr;
}

ItemClick* Cook::ServeAll() {
    for (CustomerObject* guest : guests) {
        std::multiset<int> missing(guest->ProductID.begin(), guest->ProductID.end());
        if (std::ranges::includes(spare, missing)) return guest->Place();
    }
    return nullptr;
}

ItemClick* Cook::Fetch() {
    for (CustomerObject* guest : guests)
        for (int dish : guest->ProductID) {
            if (auto has = spare.find(dish); has != spare.end()) spare.erase(has);
            else if (ItemClick* place = TowardsDish(dish)) return place;
        }
    return nullptr;
}

ItemClick* Cook::TowardsDish(int dish, int depth) {
    if (depth > 6) return nullptr;
    const bool handFree = Carried().Free() >= 0;
    for (ItemClick* place : places)
        if ((place->does == Verb::Tray || (place->Holds() && IsReady(*place))) && place->idFood == dish && handFree)
            return place;
    for (ItemClick* place : places)
        for (auto [from, to] : place->makes) {
            if (to != dish || !IsReady(*place) || !place->onto.empty()) continue;
            if (from != 0) {
                if (spare.contains(from)) {
                    int first = Takes(*place);
                    if (first == from || !IsWanted(first)) return place;
                    continue;  // it would spoil the dish in the chef's other hand
                }
                if (ItemClick* before = TowardsDish(from, depth + 1)) return before;
                continue;
            }
            if (handFree) return place;
        }
    return nullptr;
}

ItemClick* Cook::ServeSome() {
    for (CustomerObject* guest : guests)
        for (int dish : guest->ProductID)
            if (Carried().Find(dish) >= 0) return guest->Place();
    return nullptr;
}

// Puts food that nobody wants on a tray, or else into the bin. Takes food off the heat before it burns.
ItemClick* Cook::PutAway() {
    ItemClick *tray = nullptr, *bin = nullptr;
    for (ItemClick* place : places) {
        if (place->does == Verb::Tray && !place->idFood) tray = place;
        if (place->does == Verb::Trash && !Forbids(LEVEL_TYPE::NO_RECYLE)) bin = place;
    }
    if (std::ranges::any_of(spare, [](int dish) { return dish > 0; }) && tray) return tray;
    if (Carried().Free() < 0) return bin;
    for (ItemClick* place : places)
        if (BurnsSoon(*place)) return place;
    return nullptr;
}

bool Cook::IsWanted(int food) const {
    return std::ranges::any_of(guests, [&](CustomerObject* guest) {
        return std::ranges::any_of(guest->ProductID, [&](int dish) { return IsMadeOf(dish, food); });
    });
}

bool Cook::IsMadeOf(int dish, int food, int depth) const {
    if (dish == food || depth > 6) return dish == food;
    for (ItemClick* place : places)
        for (auto [from, to] : place->makes)
            if (to == dish && from != 0 && IsMadeOf(from, food, depth + 1)) return true;
    return false;
}
