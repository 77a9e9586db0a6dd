// What a guest does when he is served or has waited too long, and how he shows his mood.
#include "app/AudioManage.h"
#include "level/ClickCoin.h"
#include "level/CustomerObject.h"
#include "level/GuestPlace.h"
#include "level/HeartTimeLest.h"
#include "level/Looks.h"
#include "level/Meal.h"
#include "level/PlayYummy.h"
#include "level/StatusObject.h"
#include "platform/base/Random.h"
#include "platform/skeleton/Skeleton.h"
#include "state/Achievements.h"
#include "state/Common.h"
#include "state/GameSetting.h"
#include "state/LevelEvents.h"
#include "state/LevelRules.h"
#include "state/Prices.h"

CustomerObject* CustomerObject::SeatedCompanion() const {
    return !cusfollow && companion && companion->isOrder ? companion.Get() : nullptr;
}

bool CustomerObject::Wants(const Hands& hands) const {
    if (cusfollow) return companion && companion->Wants(hands);
    return isOrder && std::ranges::any_of(ProductID, [&](int dish) { return hands.Find(dish) >= 0; });
}

std::vector<int> CustomerObject::TakeDishes(Hands& hands) {
    std::vector<int> taken;
    if (cusfollow) return companion ? companion->TakeDishes(hands) : taken;
    if (ProductID.empty() || !isOrder) return taken;
    for (size_t i = 0; i < ProductID.size();) {
        int dish = ProductID[i], hand = hands.Find(dish);
        if (hand < 0) {
            ++i;
            continue;
        }
        ++GameSetting.Current_Dishes;
        StatusObj->TimeLest->AddTimes(GameSetting.calExtraTime);
        ServeProductDone(dish, hands.at[static_cast<size_t>(hand)], static_cast<float>(taken.size()) * 0.08f);
        PriceFood += SellDish(GameSetting.IDRestaurant, dish);
        ProductID.erase(ProductID.begin() + static_cast<std::ptrdiff_t>(i));
        hands.Clear(hand);
        taken.push_back(hand);
    }
    if (companion) companion->ProductID = ProductID;
    if (taken.empty()) {
        PlayWrongDish(hands);
    } else if (!ProductID.empty()) {
        CusHappy();
    } else {
        if (!isSad && !isAngry && !isPlusHeart) {
            ++GameSetting.Current_Likes;
            if (AsksFor(LEVEL_TYPE::LIKE)) AddScoreAchiment(2);
            ShowLikeEffect();
        }
        CusHappyDone();
    }
    return taken;
}

void CustomerObject::ServeProductDone(int dish, Vec2 from, float after) {
    auto found = std::ranges::find(LstIDFoodTemp, dish);
    if (isServe || found == LstIDFoodTemp.end()) return;
    *found = -1;  // so a second dish of the same kind finds the next slot
    auto slot = static_cast<int>(found - LstIDFoodTemp.begin());
    SetDown(dish, slot, from, after);
    if (auto* second = SeatedCompanion()) second->SetDown(dish, slot, from, after);
    StatusObj->DishDone(slot);
    Emit(LevelEvent::DishServed, {.guest = this});
}

void CustomerObject::SetDown(int dish, int slot, Vec2 from, float after) {
    const auto count = static_cast<float>(LstIDFoodTemp.size());
    const float spacing = count > 2 ? 18 : 28;  // so that none hangs over the edge of a short counter
    const float offset = (static_cast<float>(slot) - (count - 1) / 2) * spacing;
    meal->Receive(dish, {from, *place->plate, offset, after});
}

// Puts down what the first guest was served before the second one sat down.
void CustomerObject::FindServed() {
    const auto& served = companion->LstIDFoodTemp;
    for (size_t slot = 0; slot < std::min(served.size(), LstIDFoodTemp.size()); ++slot)
        if (served[slot] < 0)
            SetDown(LstIDFoodTemp[slot], static_cast<int>(slot), place->plate->CanvasPosition(), 0);
}

void CustomerObject::CusHappy() {
    if (isServe) return;
    idle.Stop();
    PlayMood(Meal::LandingSeconds + 1);
    Run(Cheer());
    if (auto* second = SeatedCompanion()) second->CusHappy();
}

// He pays at once, eats and leaves.
void CustomerObject::CusHappyDone() {
    if (std::exchange(isServe, true)) return;
    idle.Stop();
    mood.Stop();
    body->SetExpression("happy");
    if (cusfollow && companion) ShowHearts(companion->showsHearts);
    Run(Cheer());
    Run(Pay());
    Run(EatAndGo());
    if (auto* second = SeatedCompanion()) second->CusHappyDone();
}

// Waits until the dish has landed on his plate.
Task CustomerObject::Cheer() {
    co_await Seconds(Meal::LandingSeconds);
    AudioManage::PlayOrderFinishSound();
    Play("happy", false);
    if (!isServe) co_return;
    co_await Seconds(0.15f);  // after the clink of the plate
    AudioManage::PlayGuestClip(look, 2);
    co_await Seconds(0.2f);
    if (HasCamera(look)) AudioManage::PlayCameraSound();
}

Task CustomerObject::Pay() {
    co_await Seconds(1);
    int bonus = 0;
    if (GameSetting.IDRestaurant == 1 && !cusfollow) {
        bonus = static_cast<int>(Common.Res1_DecoTable_Bonus);
        GameSetting.Coins_DecoBonus += bonus;
    }
    coins->Pay(PriceFood + bonus);
    GameSetting.LstCusID.push_back(ID_Cus);  // now, because the shift may end before he has eaten
    AddScoreAchiment(3);
}

Task CustomerObject::EatAndGo() {
    constexpr float TickSeconds = 0.95f, FirstBiteSeconds = 0.25f, LingerSeconds = 1;
    co_await Seconds(TickSeconds);
    StatusObj->Close();
    co_await Seconds(0.1f);
    Play("eating", true);
    body->speed = IsSeated() ? 1.4f : 1.6f;
    meal->Eat(*body, IsSeated() ? "held-far" : "held-near", IsSeated() ? 4 : 3);  // the hand above the table
    co_await Seconds(FirstBiteSeconds);
    ShowYummy(BesideHead(true), showsHearts);
    co_await Seconds((IsSeated() ? 2.5f : 1) + LingerSeconds);
    DoneLest();
}

void CustomerObject::Celebrate() {
    if (isServe && !IsMoving) Play("happy", true);
}

// In levels that ask for likes, hearts mean a like that counts; without one he shows only notes.
void CustomerObject::ShowHearts(bool shown) {
    showsHearts = shown;
    body->otherEffects.clear();
    if (!shown) body->otherEffects = {{"hearts", "notes"}, {"yummy", "notes"}};
}

void CustomerObject::ShowLikeEffect() {
    ShowHearts(true);
    StatusObj->TimeLest->HideHeart();
    Emit(LevelEvent::GuestLiked, {.guest = this});
}

void CustomerObject::ExitTimeLest() {
    if (isServe || leaving) return;  // he has everything, or is leaving already
    CountOut();
    isHungry = true;
    DoneLest();
}

void CustomerObject::TimeIsUp() {
    if (leaving) return;
    CountOut();
    const bool isAtHisPlace = MoveTarget != Target::START && !IsMoving;
    if (isAtHisPlace) return DoneLest();
    std::erase(GameSetting.LstCustomerCreate, Ref<CustomerObject>(this));
    if (place) place->IsLock = false;
    node().Remove();
}

// ---- How he looks while he waits ----

// Plays a clip at his place. Returns its duration in seconds.
float CustomerObject::Play(std::string_view clip, bool loop) {
    const std::string name = (IsSeated() ? "sitting-" : "") + std::string(clip);
    body->speed = 1;
    body->Play(name, loop);
    return body->Duration(name);
}

// Every now and then he shows that he is looking forward to his food.
Task CustomerObject::IdleAlternation() {
    while (!isSad && !isAngry && !isHungry && !isServe) {
        showsOrder = !showsOrder && TheRandom().Fraction() > 0.5f;
        co_await Seconds(Play(showsOrder ? "order" : "happy", false));
        co_await Seconds(Play("idle", false));
    }
}

void CustomerObject::PlayMood(float after) {
    mood.Stop();
    mood = Run(Mood(after));
    if (auto* second = SeatedCompanion()) {
        second->isSad = isSad;
        second->isAngry = isAngry;
        second->isResigned = isResigned;
        second->PlayMood(after);
    }
}

Task CustomerObject::Mood(float after) {
    co_await Seconds(after);
    if (isServe) co_return;
    idle.Stop();
    body->SetExpression(isAngry ? "angry" : isSad || isResigned ? "bored" : "happy");
    Play(isAngry ? "angry" : isSad ? "sad" : "idle", true);
    if (!isAngry && !isSad && !isResigned) idle = Run(IdleAlternation());
}
