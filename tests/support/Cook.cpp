#include "support/Cook.h"

#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "kitchen/DrinkMachine.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/HeartTimeLest.h"
#include "level/StatusObject.h"
#include "state/LevelRules.h"

namespace {
Hands& Carried() { return CharacterObject::Instance()->hands; }
bool Forbidden(LEVEL_TYPE what) { return Rule() && Rule()->type == what; }
}

bool Cook::PlayUntil(const std::function<bool()>& over, std::chrono::duration<double> most) {
    const double end = TheStage().realTime + most.count();
    while (!over() && TheStage().realTime < end) {
        ItemClick* place = nullptr;
        if (GameManage::Instance() && GameSetting.isStartGame && !GameSetting.isOnPause) place = NextTap();
        bool burnt = place && place->_clock && place->_clock->isDone;
        for (int taps = place ? burnt ? 2 : 1 : 0; taps > 0; --taps)
            play.Tap(place->node().ToCanvas() * place->node().Bounds().Centre());
        play.AdvanceUntil(over, pause);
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
    for (auto next :
         {&Cook::ClearBurnt, &Cook::FillPan, &Cook::ServeAll, &Cook::Fetch, &Cook::ServeSome, &Cook::PutAway})
        if (ItemClick* place = (this->*next)()) return place;
    return nullptr;
}

ItemClick* Cook::ClearBurnt() {
    if (Forbidden(LEVEL_TYPE::NO_RECYLE)) return nullptr;
    for (ItemClick* place : places)
        if (place->_clock && place->_clock->isDone) return place;
    return nullptr;
}

// As much as the guests wait for, and one ahead unless food must not burn.
ItemClick* Cook::FillPan() {
    for (ItemClick* box : places) {
        if (box->does != Verb::StartPan || box->pans.empty() || !box->pans[0]) continue;
        const int food = box->pans[0]->makes.at(0)[1];
        int needed = Forbidden(LEVEL_TYPE::NO_BURN) ? 0 : 1, free = 0;
        for (CustomerObject* guest : guests)
            for (int dish : guest->ProductID) needed += Plain(dish) == food;
        for (int dish : spare) needed -= Plain(dish) == food;
        for (ItemClick* tray : places) needed -= tray->idFood && Plain(tray->idFood) == food;
        for (auto& pan : box->pans)
            if (pan && pan->IsOpen()) (pan->_clock->isNull ? needed : free) += pan->_clock->isNull ? -1 : 1;
        if (free > 0 && needed > 0) return box;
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
        if (place->does == Verb::Tray && place->idFood == dish && handFree) return place;
    for (ItemClick* place : places)
        for (auto [from, to] : place->makes) {
            if (to != dish) continue;
            if (from != 0) {
                if (spare.contains(from)) return place;
                if (ItemClick* before = TowardsDish(from, depth + 1)) return before;
                continue;
            }
            bool ready = place->machine  ? place->machine->FullCup() != nullptr
                         : place->_clock ? place->_clock->isComplete
                                         : true;
            if (handFree && ready) return place;
        }
    return nullptr;
}

ItemClick* Cook::ServeSome() {
    for (CustomerObject* guest : guests)
        for (int dish : guest->ProductID)
            if (Carried().Find(dish) >= 0) return guest->Place();
    return nullptr;
}

// What nobody wants goes on a tray, else into the bin; what would burn is taken off the fire.
ItemClick* Cook::PutAway() {
    ItemClick *tray = nullptr, *bin = nullptr;
    for (ItemClick* place : places) {
        if (place->does == Verb::Tray && !place->idFood) tray = place;
        if (place->does == Verb::Trash && !Forbidden(LEVEL_TYPE::NO_RECYLE)) bin = place;
    }
    if (!spare.empty() && tray) return tray;
    if (Carried().Free() < 0) return bin;
    for (ItemClick* place : places)
        if (ClockManage* clock = place->_clock.Get(); clock && clock->burns && clock->isComplete)
            if (clock->time > clock->TimeCook + clock->TimeBurnt / 2) return place;
    return nullptr;
}

int Cook::Plain(int dish) const {
    for (int steps = 0; steps < 6; ++steps)
        for (ItemClick* place : places)
            for (auto [from, to] : place->makes)
                if (to == dish && from != 0) dish = from;
    return dish;
}
