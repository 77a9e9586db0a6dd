// Serving a guest: taking the dishes, paying, eating and leaving. Also the guest's moods.
// isOrder: the guest is at their place, served or not. isServe: the guest has everything they ordered.
// ProductID: the dishes still to be served. LstIDFoodTemp: the whole order, with -1 in place of each served dish.
#include <algorithm>
#include <cstddef>
#include <string>
#include <utility>
#include <vector>

#include "app/AudioManage.h"
#include "level/ClickCoin.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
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

namespace {
// Numbers in content/balance/awards.txt.
constexpr int LikesAchievement = 2, GuestsAchievement = 3;
// The second guest at a table for two reacts a little later, so that the two don't move in unison.
constexpr float SecondGuestDelay = 0.3f;
}

CustomerObject* CustomerObject::SeatedSecondGuest() const {
    return !IsSecondGuest() && companion && companion->isOrder ? companion.Get() : nullptr;
}

bool CustomerObject::Wants(const Hands& hands) const {
    if (IsSecondGuest()) return companion && companion->Wants(hands);
    return isOrder && std::ranges::any_of(ProductID, [&](int dish) { return hands.HandWith(dish) >= 0; });
}

std::vector<int> CustomerObject::TakeDishes(Hands& hands) {
    constexpr float HandoverSeconds = 0.08f;  // from one dish to the next
    std::vector<int> taken;                   // for each dish taken, the hand that held it
    if (IsSecondGuest()) return companion ? companion->TakeDishes(hands) : taken;
    if (ProductID.empty() || !isOrder) return taken;
    for (size_t i = 0; i < ProductID.size();) {
        int dish = ProductID[i], hand = hands.HandWith(dish);
        if (hand < 0) {
            ++i;
            continue;
        }
        ++GameSetting.Current_Dishes;
        StatusObj->TimeLest->AddTimes(GameSetting.calExtraTime);  // each dish restores some patience
        const float delay = static_cast<float>(taken.size()) * HandoverSeconds;
        ServeProductDone(dish, hands.positions[static_cast<size_t>(hand)], delay);
        PriceFood += RecordSale(GameSetting.IDRestaurant, dish);
        ProductID.erase(ProductID.begin() + static_cast<std::ptrdiff_t>(i));
        hands.RemoveDish(hand);
        // After the left hand's dish is taken, the left hand holds the right one's.
        taken.push_back(taken.empty() ? hand : 1 - taken.front());
    }
    if (companion) companion->ProductID = ProductID;
    const bool isComplete = ProductID.empty();
    if (taken.empty()) {
        RejectDishes(hands);
    } else if (!isComplete) {
        CusHappy();
    } else {
        if (!isSad && !isAngry && !GivesNoLike()) {
            ++GameSetting.Current_Likes;
            if (HasGoal(LEVEL_TYPE::LIKE)) AddScoreAchiment(LikesAchievement);
            ShowLikeEffect();
        }
        CusHappyDone();
        if (auto level = GameManage::Instance()) level->OnGuestServed();
    }
    return taken;
}

void CustomerObject::ServeProductDone(int dish, Vec2 from, float delay) {
    auto found = std::ranges::find(LstIDFoodTemp, dish);
    if (isServe || found == LstIDFoodTemp.end()) return;
    *found = -1;  // served
    auto slot = static_cast<int>(found - LstIDFoodTemp.begin());
    PutOnPlate(dish, from, delay);
    if (auto* second = SeatedSecondGuest()) second->PutOnPlate(dish, from, delay);
    StatusObj->MarkServed(slot);
    Emit(LevelEvent::DishServed, {.guest = this});
}

void CustomerObject::PutOnPlate(int dish, Vec2 from, float delay) {
    meal->Receive(dish, {from, *place, delay});
}

void CustomerObject::ReceiveEarlierDishes() {
    const auto& served = companion->LstIDFoodTemp;
    for (size_t slot = 0; slot < std::min(served.size(), LstIDFoodTemp.size()); ++slot)
        if (served[slot] < 0) PutOnPlate(LstIDFoodTemp[slot], place->plate->CanvasPosition(), 0);
}

void CustomerObject::CusHappy() {
    if (isServe) return;
    waitingAnimation.Stop();
    moodAnimation.Stop();
    Run(Cheer());
    if (auto* second = SeatedSecondGuest()) second->CusHappy();
}

void CustomerObject::CusHappyDone() {
    if (std::exchange(isServe, true)) return;
    waitingAnimation.Stop();
    moodAnimation.Stop();
    body->SetMood("happy");
    if (IsSecondGuest() && companion) SetShowsHearts(companion->showsHearts);
    Run(Cheer());
    Run(PayBill());
    Run(EatAndLeave());
    if (auto* second = SeatedSecondGuest()) second->CusHappyDone();
}

// Waits until the dish has landed on the plate.
Task CustomerObject::Cheer() {
    co_await Seconds(Meal::FlightSeconds);
    AudioManage::PlayOrderFinishSound();
    if (IsSecondGuest()) co_await Seconds(SecondGuestDelay);
    Play("happy", Once);
    if (!isServe) co_return PlayMood(1);  // other dishes are still missing
    co_await Seconds(0.15f);              // after the clink of the plate
    AudioManage::PlayGuestThanks(look);
    co_await Seconds(0.2f);
    if (TakesPhotos(look)) AudioManage::PlayCameraSound();
}

Task CustomerObject::PayBill() {
    co_await Seconds(1);
    const bool hasPaid = !isCounted && !IsSecondGuest();  // because the player has switched away
    if (!hasPaid) Pay();
}

void CustomerObject::Pay() {
    int bonus = 0;
    if (GameSetting.IDRestaurant == 1 && !IsSecondGuest()) {  // only this restaurant has decorations
        bonus = Common.Res1_DecoTable_Bonus;
        GameSetting.Coins_DecoBonus += bonus;
    }
    coins->Collect(PriceFood + bonus);       // 0 for the second guest at a table: the first one pays
    GameSetting.LstCusID.push_back(ID_Cus);  // now, because the shift may end before they have eaten
    AddScoreAchiment(GuestsAchievement);
}

Task CustomerObject::EatAndLeave() {
    constexpr float BubbleSeconds = 0.95f;  // until the order bubble closes; by then the last dish is ticked
    constexpr float FirstBiteSeconds = 0.25f, LingerSeconds = 1;
    co_await Seconds(BubbleSeconds);
    StatusObj->Close();
    co_await Seconds(IsSecondGuest() ? 0.1f + SecondGuestDelay : 0.1f);
    // The same for everyone, because old people, whose clips are slower, would get up before they have finished.
    const float secondsPerBite = IsSeated() ? 1 : 0.875f;
    body->speed = Play("eating", Looped) / secondsPerBite;
    const char* eatingHand = IsSeated() ? "held-far" : "held-near";  // the bone that carries the food
    const int biteCount = IsSeated() ? 4 : 3;
    meal->Eat(*body, eatingHand, biteCount);
    co_await Seconds(FirstBiteSeconds);
    ShowPraise(BesideHead(/*onBubbleSide=*/true), showsHearts);
    co_await Seconds((IsSeated() ? 2.5f : 1) + LingerSeconds);
    DoneLest();
}

void CustomerObject::Celebrate() {
    if (isServe && !IsMoving) Play("happy", Looped);
}

// In levels that ask for likes, only guests who give one show hearts. The others show musical notes.
void CustomerObject::SetShowsHearts(bool shown) {
    showsHearts = shown;
    body->effectOverrides.clear();
    if (!shown) body->effectOverrides = {{"hearts", "notes"}, {"yummy", "notes"}};
}

void CustomerObject::ShowLikeEffect() {
    SetShowsHearts(true);
    StatusObj->TimeLest->HideHeart();
    Emit(LevelEvent::GuestGaveLike, {.guest = this});
}

// The guest's patience has run out.
void CustomerObject::ExitTimeLest() {
    if (isServe || isLeaving) return;
    RemoveFromGuestCount();
    isHungry = true;
    DoneLest();
}

// The level's time is up. Guests who are still on their way in stop and fade out.
void CustomerObject::SendHome() {
    if (isLeaving) return;
    RemoveFromGuestCount();
    const bool isAtPlace = MoveTarget != Target::START && !IsMoving;
    if (isAtPlace) return DoneLest();
    std::erase(GameSetting.LstCustomerCreate, Ref<CustomerObject>(this));
    if (place) place->IsLock = false;
    FadeAway();
}

void CustomerObject::FadeAway() {
    StopTasks();  // otherwise the guest might still pay, when the result is already shown
    OnPauseAnimation();
    Animate(node()).FadeAllTo(0).Over(0.25f).RealTime().Then([this] { node().Remove(); });
}

// ---- Animation ----

float CustomerObject::Play(std::string_view clip, Repeat repeat) {
    const std::string name = (IsSeated() ? "sitting-" : "") + std::string(clip);
    body->speed = 1;
    body->Play(name, repeat == Looped);
    return body->Duration(name);
}

// Alternates between waiting quietly and looking forward to the food.
Task CustomerObject::AnimateWaiting() {
    while (!isSad && !isAngry && !isHungry && !isServe) {
        lastClipWasOrder = !lastClipWasOrder && TheRandom().Fraction() > 0.5f;
        co_await Seconds(Play(lastClipWasOrder ? "order" : "happy", Once));
        co_await Seconds(Play("idle", Once));
    }
}

void CustomerObject::PlayMood(float delay) {
    moodAnimation.Stop();
    moodAnimation = Run(ChangeMood(delay));
    if (auto* second = SeatedSecondGuest()) {
        second->isSad = isSad;
        second->isAngry = isAngry;
        second->isResigned = isResigned;
        second->PlayMood(delay + SecondGuestDelay);
    }
}

Task CustomerObject::ChangeMood(float delay) {
    co_await Seconds(delay);
    if (isServe) co_return;
    waitingAnimation.Stop();
    body->SetMood(isAngry ? "angry" : isSad || isResigned ? "bored" : "happy");
    Play(isAngry ? "angry" : isSad ? "sad" : "idle", Looped);
    if (!isAngry && !isSad && !isResigned) waitingAnimation = Run(AnimateWaiting());
}
