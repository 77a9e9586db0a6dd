#include "support/Cook.h"

#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "kitchen/Station.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/HeartTimeLest.h"
#include "level/StatusObject.h"
#include "state/GameSetting.h"

namespace {
std::vector<CustomerObject*> Waiting() {
    std::vector<CustomerObject*> guests;
    for (auto& guest : GameSetting.LstCustomerCreate)
        if (guest && guest->isOrder && !guest->isServe && !guest->cusfollow) guests.push_back(guest.Get());
    std::ranges::sort(guests, {}, [](CustomerObject* guest) { return guest->StatusObj->TimeLest->timeTemp; });
    return guests;
}

std::vector<ItemClick*> Places() {
    std::vector<ItemClick*> places;
    for (auto& place : GameManage::Instance()->LstItemClick)
        if (place && (!place->station || place->station->IsOpen())) places.push_back(place.Get());
    return places;
}
}

bool Cook::PlayUntil(const std::function<bool()>& over, std::chrono::duration<double> most) {
    for (auto left = most; left > 0s; left -= pause) {
        if (over()) return true;
        auto level = GameManage::Instance();
        if (level && GameSetting.isStartGame && !GameSetting.isOnPause && level->ListTypePos.size() < 2)
            if (ItemClick* place = NextTap())
                play.Tap(place->node().ToCanvas() * place->node().Bounds().Centre());
        play.AdvanceUntil(over, pause);
    }
    return over();
}

ItemClick* Cook::NextTap() {
    auto& hands = CharacterObject::Instance()->hands;
    for (ItemClick* place : Places())  // burnt food first: it blocks a pan
        if (place->_clock && place->_clock->isDone) return place;
    auto guests = Waiting();
    for (CustomerObject* guest : guests) {
        int ready = 0;
        for (int dish : guest->ProductID) ready += hands.Find(dish) >= 0;
        bool all = ready == static_cast<int>(guest->ProductID.size());
        if (ready > 0 && (all || hands.Free() < 0)) return guest->Place();
    }
    std::multiset<int> held(hands.dish.begin(), hands.dish.end());
    for (CustomerObject* guest : guests)
        for (int dish : guest->ProductID) {
            if (auto has = held.find(dish); has != held.end()) {
                held.erase(has);
                continue;
            }
            if (ItemClick* place = TowardsDish(dish)) return place;
        }
    if (hands.Held() > 0 && hands.Free() < 0)  // nobody wants what she carries: away with it, to a tray if one is free
        for (ItemClick* place : Places())
            if (place->does == Verb::Tray && !place->idFood) return place;
    return nullptr;
}

ItemClick* Cook::TowardsDish(int dish, int depth) {
    auto& hands = CharacterObject::Instance()->hands;
    if (depth > 6) return nullptr;
    for (ItemClick* place : Places())
        if (place->does == Verb::Tray && place->idFood == dish && hands.Free() >= 0) return place;
    ItemClick* pan = nullptr;
    for (ItemClick* place : Places())
        for (auto [from, to] : place->makes) {
            if (to != dish) continue;
            if (from != 0) return hands.Find(from) >= 0 ? place : TowardsDish(from, depth + 1);
            if (hands.Free() < 0) return nullptr;
            if (place->does == Verb::Drink) return place;
            if (!place->_clock) return place;
            if (place->_clock->isComplete) return place;
            pan = place;
        }
    return pan ? StartPanFor(*pan) : nullptr;
}

// As many pans as guests wait for, and one ahead.
ItemClick* Cook::StartPanFor(ItemClick& pan) {
    for (ItemClick* box : Places()) {
        if (box->does != Verb::StartPan) continue;
        bool fills = false;
        int working = 0, free = 0;
        for (auto& one : box->pans) {
            if (!one || (one->station && !one->station->IsOpen())) continue;
            fills |= one == &pan;
            (one->_clock->isNull ? working : free)++;
        }
        if (fills && free > 0 && working < static_cast<int>(Waiting().size()) + 1) return box;
    }
    return nullptr;
}
