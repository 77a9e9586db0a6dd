#include "level/LevelState.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "app/Boosters.h"
#include "app/MyFirebaseTracking.h"
#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "level/CustomerObject.h"
#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
#include "state/Common.h"
#include "state/GameSetting.h"

namespace {
// The numbers of boosters in BoosterTable.h
constexpr int SpeedBooster = 4, PatienceBooster = 5, FastCookingBooster = 6, MoreGuestsBooster = 7,
              MoreTimeBooster = 8, SecondChanceBooster = 9;

void ForEach(const std::vector<Ref<CustomerObject>>& guests, const auto& action) {
    for (auto& guest : std::vector(guests))  // a copy, because guests may remove themselves from the list
        if (guest) action(*guest);
}
}  // namespace

// Guests in LstCustomerComplete are outside again and walking away. They don't stop at once: they finish the current
// step, then wait for UnPauseGame.
void OnPauseGame() {
    if (std::exchange(GameSetting.isOnPause, true)) return;
    if (auto chef = CharacterObject::Instance()) chef->OnPauseAnimation();
    ForEach(GameSetting.LstCustomerCreate, [](auto& guest) { guest.OnPauseAnimation(); });
}

void UnPauseGame() {
    // The menu can open between the press and the release of a tap that then ends a tutorial.
    if (GameSetting.isPauseGame) return;
    if (!std::exchange(GameSetting.isOnPause, false)) return;
    if (auto chef = CharacterObject::Instance()) chef->UnPauseAnimation();
    for (auto* guests : {&GameSetting.LstCustomerCreate, &GameSetting.LstCustomerComplete})
        ForEach(*guests, [](auto& guest) { guest.UnPauseAnimation(); });
}

void DestroyAllCus() {
    for (auto* guests : {&GameSetting.LstCustomerCreate, &GameSetting.LstCustomerComplete}) {
        ForEach(*guests, [](auto& guest) { guest.FadeAway(); });
        guests->clear();
    }
}

void OnUseBoostLevelscreen() {
    const auto chosen = ChosenBoosters();
    Storage().Batch([&] {
        for (const Booster& booster : chosen) {
            booster.Count() = std::max(0, booster.Count() - 1);
            MyFirebaseTracking::UseBoost(booster.number);
        }
    });
    if (!chosen.empty()) MyFirebaseTracking::UserBoost();  // reports the remaining stock
    // The speed booster stays in the stock here. BoostGameplay takes it when the level starts, and reports it again.
    if (GameSetting.isUsingSpeed) MyFirebaseTracking::UseBoost(SpeedBooster);
}

void GiveBackBoosters() {
    Storage().Batch([] {
        auto giveBack = [](const Booster& booster) { booster.Count() = booster.Count() + 1; };
        std::ranges::for_each(ChosenBoosters(), giveBack);
        if (GameSetting.Count_Speed > 0) giveBack(GetBooster(SpeedBooster));
        if (GameSetting.isUsingFaskcook) giveBack(GetBooster(FastCookingBooster));
    });
}

void GiveBackAllBoosters() {
    Storage().Batch([] {
        GiveBackBoosters();
        auto giveBack = [](int number, int useCount) {
            if (useCount > 0) GetBooster(number).Count() = GetBooster(number).Count() + useCount;
        };
        giveBack(PatienceBooster, GameSetting.Count_Pacitence);
        giveBack(MoreGuestsBooster, GameSetting.Count_NMC);
        giveBack(MoreTimeBooster, GameSetting.Count_NMT);
        giveBack(SecondChanceBooster, GameSetting.Count_2nd);
    });
}

void UsingBoostSpeed() {
    // Seconds per step. _boostSpeed is a percentage of the usual time.
    Common.TimeRunChar = Common.TimeWalkChar * GameSetting._boostSpeed / 100;
    if (auto chef = CharacterObject::Instance()) chef->SetAnimRun();
}

void UsingBoostCook() {
    GameSetting.isUsingFaskcook = true;
    for (auto* clock : TheStage().Root().GetAllActive<ClockManage>()) clock->OnUsingBoostCookfast();
}
