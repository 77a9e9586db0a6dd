#include "state/Advertising.h"

#include "platform/storage/KeyValueStore.h"
#include "state/AppHooks.h"
#include "state/GameSetting.h"
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"

namespace {
constexpr const char* SeenKey = "SeenAdBetweenLevels";  // exists once such an ad has started on this device

bool AreAdsOn() { return GameSetting.Ads_On && !Storage().HasKey(NoAdsKey); }

void ShowIfDue(const std::string& placement) {
    const int levelsSinceAd = GameSetting.MaxAdsEndgameTemp;
    if (!AreAdsOn()) return;
    // After an ad, the next Ads_Num levels end without one. Even if Ads_Num is negative, at least one level must
    // have ended since the last ad.
    if (levelsSinceAd < 1 || levelsSinceAd <= GameSetting.Ads_Num) return;
    GameSetting.isShowadsBackmap = true;  // nothing reads this at present
    auto onAdStart = [] {
        Storage().SetInt(SeenKey, 1);
        UserDataUtils::SetInt(LevelsSinceAdKey, GameSetting.MaxAdsEndgameTemp = 0);
        AppHooks.LogAppEvent("Ads GameWin", 1);  // despite the event's name, also after a lost level
    };
    AppHooks.ShowInterstitial(placement, onAdStart);
}
}  // namespace

void showAdsGameWin(const std::string& placement) {
    if (GameSetting.State_AdsWin) ShowIfDue(placement);
}
void ShowAdsGameLost() { ShowIfDue("GameLost"); }
bool GetsAdsBetweenLevels() { return AppHooks.ShowInterstitial && AreAdsOn() && Storage().HasKey(SeenKey); }
