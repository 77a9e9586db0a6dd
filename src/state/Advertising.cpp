#include "state/Advertising.h"

#include "platform/store/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/Outside.h"
#include "state/UserDataUtils.h"

void showAdsGameWin(const std::string& adplace) {
    int& ended = GameSetting.MaxAdsEndgameTemp;
    bool switchedOn = GameSetting.Ads_On && GameSetting.State_AdsWin && !Store().HasKey("NoAds");
    if (!switchedOn || ended < 1 || ended <= GameSetting.Ads_Num) return;
    GameSetting.isShowadsBackmap = true;
    Outside.ShowInterstitial(adplace);
    Outside.LogAppEvent("Ads GameWin", 1);
    ended = 0;
    UserDataUtils::SetInt("MaxAdsEndgameTemp", ended);
}
