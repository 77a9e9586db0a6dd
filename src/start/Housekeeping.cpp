#include "start/Housekeeping.h"

#include "platform/storage/KeyValueStore.h"
#include "state/Achievements.h"
#include "state/FreeSpin.h"
#include "state/GameSetting.h"
#include "state/LimitedOffer.h"

void RunHousekeeping() {
    Storage().Batch([] {
        CountDayPlayed();
        RenewFreeSpin();
        LimitedOffer::Renew();
    });
    GameSetting.CurrentUpgradeCupcake = Storage().GetInt("CurrentUpgradeCupcake", 1);  // level of the cupcake truck
    // Wins since a guest last offered a gift for watching an ad.
    GameSetting._NumberWinAds = Storage().GetInt("_NumberWinAds");
}
