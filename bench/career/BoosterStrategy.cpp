/*
 * Spends boosters, cupcakes and gems on one attempt at a level, depending on how many attempts
 * came before. Choices made before the level go into GameSetting, while those during it press the
 * level's own buttons. Both ways, and rescues too, go through EnsureOwned(), which buys a missing
 * booster if enough gems remain. The counters and flags last as long as the object, so each
 * attempt needs a new one.
 */
#include "BoosterStrategy.h"

#include <algorithm>
#include <utility>

#include "app/Boosters.h"
#include "level/CustomerObject.h"
#include "level/HeartTimeLest.h"
#include "level/LevelResult.h"
#include "level/StatusObject.h"
#include "level_ui/BoostGameplay.h"
#include "level_ui/RescueOffer.h"
#include "level_ui/UIGameplayCupcakeBtnHandle.h"
#include "state/Cupcakes.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/LevelRules.h"

namespace {
constexpr int MinGemsLeft = 12, MaxSmilesPerLevel = 2;
constexpr float ImpatientBelow = 0.6f;  // of the full patience

// Numbers of the boosters, see state/BoosterTable.h
constexpr int FireGuard = 1, TurboTimer = 2, DoubleCoins = 3, SpeedyShoes = 4, WarmSmile = 5, QuickFlame = 6,
              LateGuests = 7, ExtraTime = 8, SecondChance = 9;

// Numbers of the booster buttons in a level, for BoostGameplay::UsingBoost
constexpr int ShoesButton = 1, SmileButton = 2, FlameButton = 3;

// cusfollow: the second guest at a table for two, who shares the first one's patience. timeTemp: patience left.
bool IsImpatient(const Ref<CustomerObject>& guest) {
    // The null checks come first because the later conditions read through these references. With
    // a TIME_CUS of 50, a guest counts as impatient below 30.
    return guest && guest->isOrder && !guest->isServe && !guest->cusfollow && guest->StatusObj &&
           guest->StatusObj->TimeLest->timeTemp < ImpatientBelow * GameSetting.TIME_CUS;
}
}

bool BoosterStrategy::EnsureOwned(int number) const {
    const Booster& booster = GetBooster(number);
    if (booster.IsLocked()) return false;
    // At a price of 20 the player needs 32 gems, so that 12 are left after buying.
    if (booster.Count() < 1 && GameConstan.GetGem() >= booster.Price() + MinGemsLeft) {
        GameConstan.AddGem(-booster.Price(), /*refresh=*/false);
        booster.Count() = 1;
    }
    return booster.Count() > 0;
}

void BoosterStrategy::ChooseBeforeLevel() const {
    if (!IsDesperate()) return;
    // The rule is checked before EnsureOwned(), so no gems go to a booster that this level has no
    // use for.
    GameSetting.isNofire = HasRule(LEVEL_TYPE::NO_BURN) && EnsureOwned(FireGuard);
    GameSetting.QuickPans() = EnsureOwned(TurboTimer);
    GameSetting.DoubleCoins() = HasGoal(LEVEL_TYPE::COIN) && EnsureOwned(DoubleCoins);
}

void BoosterStrategy::UseDuringLevel() {
    if (GameSetting.isOnPause) return;
    const auto impatientCount = std::ranges::count_if(GameSetting.LstCustomerCreate, IsImpatient);
    auto cupcakes = UIGameplayCupcakeBtnHandle::Instance();
    if (impatientCount > 0 && cupcakes && Cupcakes::AreUnlocked() && Cupcakes::Count() > 0)
        cupcakes->OnUseCupcakeBtnClick();
    auto boosters = BoostGameplay::Instance();
    if (!boosters || !IsDesperate()) return;
    // The flag is set even if neither booster can be had, so this is tried only once per attempt.
    if (!std::exchange(hasUsedSpeedBoosters, true)) {
        if (EnsureOwned(SpeedyShoes)) boosters->UsingBoost(ShoesButton);
        if (EnsureOwned(QuickFlame)) boosters->UsingBoost(FlameButton);
    }
    if (impatientCount > 1 && smilesUsed < MaxSmilesPerLevel && EnsureOwned(WarmSmile)) {
        ++smilesUsed;
        boosters->UsingBoost(SmileButton);
    }
}

bool BoosterStrategy::Accept(RescueOffer& offer) {
    const int booster = offer.rescue == Rescue::MoreTime     ? ExtraTime
                        : offer.rescue == Rescue::MoreGuests ? LateGuests
                                                             : SecondChance;
    // The first attempt never accepts a rescue. The second uses only a booster already in stock,
    // and from the third on a missing one may be bought. One rescue per attempt is the limit.
    if (wasRescued || !WasNearlyWon() || attempt < 2) return false;
    if (!IsDesperate() && GetBooster(booster).Count() < 1) return false;
    if (!EnsureOwned(booster)) return false;
    offer.OnClickUseBoostItem();
    return wasRescued = true;
}
