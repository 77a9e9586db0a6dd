#include "start/Housekeeping.h"

#include "platform/storage/KeyValueStore.h"
#include "state/Achievements.h"
#include "state/FreeSpin.h"
#include "state/GameSetting.h"
#include "state/LimitedOffer.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

namespace {
constexpr int DaysPlayedAchievement = 1;  // its number in content/balance/awards.txt

void CountDaysPlayed() {  // counts at most one day in 24 hours
    auto lastCounted = StoredTime("TIME_PLAY");
    if (lastCounted && Now() - *lastCounted < SecondsPerDay) return;
    AddScoreAchiment(DaysPlayedAchievement);
    UserDataUtils::SetString("TIME_PLAY", Now().ToString());
}
}  // namespace

void RunHousekeeping() {
    Storage().Batch([] {
        CountDaysPlayed();
        RenewFreeSpin();
        LimitedOffer::Renew();
    });
    GameSetting.CurrentUpgradeCupcake = Storage().GetInt("CurrentUpgradeCupcake", 1);  // level of the cupcake truck
    // Wins since a guest last offered a gift for watching an ad.
    GameSetting._NumberWinAds = Storage().GetInt("_NumberWinAds");
}
