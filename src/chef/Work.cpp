// What the chef does when she has arrived: a verb for each place, the same in all restaurants.
#include "app/AudioManage.h"
#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "kitchen/DishView.h"
#include "kitchen/DrinkMachine.h"
#include "kitchen/ItemClick.h"
#include "kitchen/Station.h"
#include "platform/skeleton/Skeleton.h"
#include "state/LevelEvents.h"

void CharacterObject::Work(ItemClick& place) {
    switch (place.does) {
        case Verb::Nothing: break;
        case Verb::Serve: Serve(place); break;
        case Verb::StartPan: StartPan(place); break;
        case Verb::Take: Take(place); break;
        case Verb::Add: Add(place); break;
        case Verb::Drink: TakeDrink(place); break;
        case Verb::Tray: UseTray(place); break;
        case Verb::Trash: Trash(place); break;
    }
    Tell(LevelEvent::StationUsed, {.place = &place});
}

bool CharacterObject::Can(const ItemClick& place) const {
    auto combines = [&] {
        return std::ranges::any_of(place.makes, [&](auto recipe) {
            return recipe[0] == 0 ? hands.Free() >= 0 : hands.Find(recipe[0]) >= 0;
        });
    };
    if (!place.IsOpen()) return false;
    switch (place.does) {
        case Verb::Nothing: return false;
        case Verb::Serve: return place.Wants(hands);
        case Verb::StartPan:
            return std::ranges::any_of(place.pans, [](auto& pan) {
                return pan && pan->_clock && !pan->_clock->isNull && pan->IsOpen();
            });
        case Verb::Take: return (!place._clock || place._clock->isComplete) && combines();
        case Verb::Add: return combines();
        case Verb::Drink: return place.machine && place.machine->FullCup() && combines();
        case Verb::Tray: return place.idFood ? hands.Free() >= 0 : hands.Held() > 0;
        case Verb::Trash: return hands.Held() > 0;
    }
    return false;
}

void CharacterObject::Serve(ItemClick& place) {
    for (int hand : place.Serve(hands))
        if (body) body->Act(hand == 0 ? "serve" : "serve-far");
}

void CharacterObject::StartPan(ItemClick& box) {
    if (box.station) box.station->Tapped();
    for (auto& pan : box.pans) {
        if (!pan || !pan->_clock || pan->_clock->isNull || !pan->IsOpen()) continue;
        pan->_clock->Begin();
        AudioManage::PlayPanStarts();
        if (body) body->Act(hands.Held() == 0 ? "throw" : "throw-far");
        return;
    }
}

bool CharacterObject::Combine(const ItemClick& place) {
    for (int hand : {0, 1})
        for (auto [from, to] : place.makes)
            if (from != 0 && hands.dish[static_cast<size_t>(hand)] == from) {
                hands.dish[static_cast<size_t>(hand)] = to;
                return true;
            }
    for (auto [from, to] : place.makes)
        if (from == 0 && hands.Free() >= 0) {
            hands.dish[static_cast<size_t>(hands.Free())] = to;
            return true;
        }
    return false;
}

void CharacterObject::Reach(const ItemClick& place) {
    if (place.sound >= 0) AudioManage::PlaySlot(SoundList::SoundGamePlay1, place.sound);
    if (body) body->Act(hands.Held() < 2 ? "reach" : "reach-far");
}

void CharacterObject::Take(ItemClick& place) {
    if (place._clock && !place._clock->isComplete) return;
    if (!Combine(place)) return CheckFullHand();
    if (place._clock) place._clock->GetFood();
    Reach(place);
}

void CharacterObject::Add(ItemClick& place) {
    if (place.station) place.station->Tapped();
    if (!Combine(place)) return;
    Reach(place);
}

void CharacterObject::TakeDrink(ItemClick& place) {
    if (hands.Free() < 0) return CheckFullHand();
    if (!place.machine || !place.machine->TakeCup()) return;
    Combine(place);
    Reach(place);
}

// Takes up with the left hand first, puts down from the right one first.
void CharacterObject::UseTray(ItemClick& place) {
    if (place.idFood) {
        int hand = hands.Free();
        if (hand < 0) return CheckFullHand();
        hands.dish[static_cast<size_t>(hand)] = std::exchange(place.idFood, 0);
    } else {
        int hand = hands.dish[1] ? 1 : 0;
        if (!hands.dish[static_cast<size_t>(hand)]) return;
        place.idFood = hands.dish[static_cast<size_t>(hand)];
        hands.Empty(hand);
    }
    AudioManage::PlayTray();
    if (place.trayDish) place.trayDish->Show(place.idFood);
}

void CharacterObject::Trash(ItemClick& bin) {
    if (hands.Held() == 0) return;
    hands.Empty(hands.dish[0] ? 0 : 1);
    AudioManage::PlaySoundTrash();
    PayForWaste(&bin);
    if (body) body->Act("throw");
}
