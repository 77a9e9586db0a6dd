#include "start/Housekeeping.h"

#include "platform/storage/KeyValueStore.h"
#include "state/Achievements.h"
#include "state/Cupcakes.h"
#include "state/FreeSpin.h"
#include "state/GameSetting.h"
#include "state/LimitedOffer.h"
#include "state/StoredKeys.h"

void RunHousekeeping() {
    Storage().Batch([] {
        CountDayPlayed();
        RenewFreeSpin();
        LimitedOffer::Renew();
    });
    GameSetting.CurrentUpgradeCupcake = Storage().GetInt(Cupcakes::TruckLevelKey, 1);  // level of the cupcake truck
    // Wins since a guest last offered a gift for watching an ad.
    GameSetting._NumberWinAds = Storage().GetInt(WinsSinceAdGuestKey);
}
