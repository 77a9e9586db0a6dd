#include "state/Advertising.h"

#include "platform/store/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/Outside.h"
#include "state/UserDataUtils.h"

namespace {
void ShowIfDue(const std::string& adplace) {
    const int ended = GameSetting.MaxAdsEndgameTemp;
    if (!GameSetting.Ads_On || Store().HasKey("NoAds") || ended < 1 || ended <= GameSetting.Ads_Num) return;
    GameSetting.isShowadsBackmap = true;
    Outside.ShowInterstitial(
        adplace, [] { UserDataUtils::SetInt("MaxAdsEndgameTemp", GameSetting.MaxAdsEndgameTemp = 0); });
    Outside.LogAppEvent("Ads GameWin", 1);
}
}  // namespace

void showAdsGameWin(const std::string& adplace) {
    if (GameSetting.State_AdsWin) ShowIfDue(adplace);
}
void ShowAdsGameLost() { ShowIfDue("GameLost"); }
