#include "state/Advertising.h"

#include "platform/storage/KeyValueStore.h"
#include "state/AppHooks.h"
#include "state/GameSetting.h"
#include "state/UserDataUtils.h"

namespace {
void ShowIfDue(const std::string& adplace) {
    const int levelsSinceAd = GameSetting.MaxAdsEndgameTemp;
    if (!GameSetting.Ads_On || Storage().HasKey("NoAds")) return;
    if (levelsSinceAd < 1 || levelsSinceAd <= GameSetting.Ads_Num) return;
    GameSetting.isShowadsBackmap = true;
    AppHooks.ShowInterstitial(
        adplace, [] { UserDataUtils::SetInt("MaxAdsEndgameTemp", GameSetting.MaxAdsEndgameTemp = 0); });
    AppHooks.LogAppEvent("Ads GameWin", 1);
}
}  // namespace

void showAdsGameWin(const std::string& adplace) {
    if (GameSetting.State_AdsWin) ShowIfDue(adplace);
}
void ShowAdsGameLost() { ShowIfDue("GameLost"); }
