#include "start/Housekeeping.h"

#include "platform/store/KeyValueStore.h"
#include "state/Achievements.h"
#include "state/FreeSpin.h"
#include "state/GameSetting.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

namespace {
constexpr int DaysPlayed = 1;  // number of the achievement

bool IsADayOld(DateTime time) { return Now() - time >= 86400; }

void CountDays() {
    auto last = StoredTime("TIME_PLAY");
    if (last && !IsADayOld(*last)) return;
    AddScoreAchiment(DaysPlayed);
    UserDataUtils::SetString("TIME_PLAY", Now().Text());
}
}  // namespace

void RunHousekeeping() {
    Store().Batch([] {
        CountDays();
        RenewFreeSpin();
        UserDataUtils::SetInt("OpenOffer", Store().HasKey("OpenOffer") ? 2 : 1);
    });
    GameSetting.CurrentUpgradeCupcake = Store().GetInt("CurrentUpgradeCupcake", 1);
    GameSetting._NumberWinAds = Store().GetInt("_NumberWinAds");
}
