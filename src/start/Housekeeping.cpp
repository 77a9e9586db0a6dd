#include "start/Housekeeping.h"

#include "platform/storage/KeyValueStore.h"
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
    Storage().Batch([] {
        CountDays();
        RenewFreeSpin();
        UserDataUtils::SetInt("OpenOffer", Storage().HasKey("OpenOffer") ? 2 : 1);
    });
    GameSetting.CurrentUpgradeCupcake = Storage().GetInt("CurrentUpgradeCupcake", 1);
    GameSetting._NumberWinAds = Storage().GetInt("_NumberWinAds");
}
