/*
 * Decides which boosters and cupcakes an attempt uses. Choose sets its flags before the level, Use
 * reacts to the guests during it, and Accept answers an offer to rescue it. Boosters go through
 * Take, which may spend gems, so callers test their other conditions first. The counters here
 * limit the use per attempt, so each attempt needs its own object.
 */
#include "Helpers.h"

#include <algorithm>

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
constexpr int GemsToKeep = 12, MaxSmilesPerLevel = 2;
constexpr float ImpatientBelow = 0.6f;

// The null checks come before the members they protect. With a TIME_CUS of 20, a guest counts as
// unhappy when timeTemp is below 12.
bool LooksUnhappy(const Ref<CustomerObject>& guest) {
    return guest && guest->isOrder && !guest->isServe && !guest->cusfollow && guest->StatusObj &&
           guest->StatusObj->TimeLest->timeTemp < ImpatientBelow * GameSetting.TIME_CUS;
}
}

bool Helpers::Take(int number) const {
    const Booster& booster = GetBooster(number);
    if (booster.IsLocked()) return false;
    // Buys only when none is held and 12 gems remain: a price of 10 needs 22 gems.
    if (booster.Held() < 1 && GameConstan.GetGem() >= booster.Price() + GemsToKeep) {
        GameConstan.AddGem(-booster.Price(), false);
        booster.Held() = 1;
    }
    return booster.Held() > 0;
}

void Helpers::Choose() const {
    if (!IsDesperate()) return;
    // The rule is tested before Take, so no gems are spent on a booster that this level has no use
    // for.
    GameSetting.isNofire = Forbids(LEVEL_TYPE::NO_BURN) && Take(1);
    GameSetting.isNoTimer = Take(2);
    GameSetting.isNoPrice = AsksFor(LEVEL_TYPE::COIN) && Take(3);
}

void Helpers::Use() {
    if (GameSetting.isOnPause) return;
    const auto unhappy = std::ranges::count_if(GameSetting.LstCustomerCreate, LooksUnhappy);
    auto cupcakes = UIGameplayCupcakeBtnHandle::Instance();
    // Comes before the check for desperation, because cupcakes are used in every attempt.
    if (unhappy > 0 && cupcakes && Cupcakes::AreOffered() && Cupcakes::Held() > 0)
        cupcakes->OnUseCupcakeBtnClick();
    auto boosters = BoostGameplay::Instance();
    if (!boosters || !IsDesperate()) return;
    // The flag is set even if neither booster can be had, so this is tried once per attempt.
    if (!std::exchange(hurried, true)) {
        if (Take(4)) boosters->UsingBoost(1);
        if (Take(6)) boosters->UsingBoost(3);
    }
    if (unhappy > 1 && smiles < MaxSmilesPerLevel && Take(5)) ++smiles, boosters->UsingBoost(2);
}

bool Helpers::Accept(RescueOffer& offer) {
    const int number = offer.rescue == Rescue::MoreTime ? 8 : offer.rescue == Rescue::MoreGuests ? 7 : 9;
    // Accepts at most one rescue, and none in the first attempt. The second attempt only uses a
    // booster that is already held; from the third on, a missing one may be bought.
    if (rescued || !WasClose() || times < 2) return false;
    if (!IsDesperate() && GetBooster(number).Held() < 1) return false;
    if (!Take(number)) return false;
    offer.OnClickUseBoostItem();
    return rescued = true;
}
