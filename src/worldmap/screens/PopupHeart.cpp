#include "worldmap/screens/PopupHeart.h"

#include <algorithm>
#include <cstdint>
#include <string>

#include "app/AudioManage.h"
#include "app/MyFirebaseTracking.h"
#include "app/Pay.h"
#include "platform/scene/FieldList.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "popups/Parts.h"
#include "popups/SetButtonEnabled.h"
#include "popups/StrayTaps.h"
#include "popups/TimeText.h"
#include "state/AppHooks.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Hearts.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"
#include "worldmap/TopBarMap.h"

REGISTER_COMPONENT(PopupHeart);

namespace {
constexpr const char* LastAdKey = "TimeHeartVideo";

int SecondsToNextAd() {
    auto lastWatched = StoredTime(LastAdKey);
    if (!lastWatched) return 0;
    int64_t cooldownSeconds = int64_t{60} * GameSetting.timeAdsHeart;
    return static_cast<int>(std::clamp<int64_t>(*lastWatched + cooldownSeconds - Now(), 0, cooldownSeconds));
}
}  // namespace

void PopupHeart::OnShow() {
    // After a lost level, it opens by itself, and a tap that was meant for the map could hit a button.
    DelayTaps(*this, {.minSeconds = 0.2, .maxSeconds = 0.2, .parts = {"button-buy-heart", "button-watch"}});
    txtPriceHeart->SetText(std::to_string(GameSetting.priceBuyHeart));
    btnWatch->node().SetActive(static_cast<bool>(AppHooks.ShowRewardedVideo));
    if (!btnWatch->node().IsSelfActive()) {  // there are no ads: the other button fills the space
        btnBuy->node().position.x = 0;
        btnBuy->node().scale = {1.2f, 1.2f};
    }
    Refresh();
    Every(RealSeconds(1), "refresh", [this] { Refresh(); });
}

void PopupHeart::Refresh() {
    HeartClock clock = AddRegeneratedHearts();
    bool isFull = clock.hearts == GameConstan.maxHeart;
    const int secondsToNext = clock.SecondsToNext(Now());
    // The next heart fills up until it has come back.
    float filledHearts = static_cast<float>(clock.hearts + 1) -
                         static_cast<float>(secondsToNext) / static_cast<float>(GameConstan.timeCoutHeart);
    for (auto& heart : hearts) {
        heart->fill = Fill::Up;
        heart->fillAmount = std::clamp(filledHearts--, 0.0f, 1.0f);
    }
    if (isFull) txtNext->SetTextKey("Full");
    else txtNext->SetTextKey("HeartsNext", {ClockText(secondsToNext)});
    SetTextKey(*this, "hearts-text", isFull ? "HeartsFull" : "PopupHeart2");

    const int secondsToNextAd = SecondsToNextAd();
    if (secondsToNextAd > 0) txtTime->SetText(ClockText(secondsToNextAd, /*withHours=*/true));
    else txtTime->SetTextKey("WatchAds");
    video->SetActive(secondsToNextAd == 0);
    SetButtonEnabled(btnBuy->node(), !isFull);
    SetButtonEnabled(btnWatch->node(), !isFull && secondsToNextAd == 0, ButtonColour::Orange);
}

void PopupHeart::BuyHeartForGems() {
    AudioManage::PlayButtonNormalClick();
    // The last missing heart may have come back since Refresh; the player must not pay for nothing.
    if (IsClosing() || AddRegeneratedHearts().hearts == GameConstan.maxHeart) return;
    Pay({.gems = GameSetting.priceBuyHeart, .reason = "BUY_HEART"}, [self = Ref(this)] {
        GameConstan.AddHeart(1);
        if (auto bar = TopBarMap::Instance()) {
            bar->updateHeart();
            bar->UpdateCoinsGemEffect();
        }
        if (!self) return;
        self->Refresh();
        self->HidePopup();
    });
}

// Refresh disables the button while the hearts are full or the next ad isn't due. This function doesn't check that
// again, because an ad costs nothing.
void PopupHeart::WatchAdsHeart() {
    AudioManage::PlayButtonClick();
    if (!GameConstan.HasInternet()) return AppHooks.ShowNoInternet();
    AppHooks.ShowRewardedVideo("PopupHeart", [self = Ref<PopupHeart>(this)](bool rewarded) {
        if (!rewarded) return;
        Storage().Batch([] {  // needs no `self`: the popup may have closed during the ad
            MyFirebaseTracking::CoundAds();
            GameConstan.AddHeart(1);
            UserDataUtils::SetString(LastAdKey, Now().ToString());
        });
        if (auto bar = TopBarMap::Instance()) bar->updateHeart();
        if (self) self->HidePopup();
    });
}

void PopupHeart::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("btnWatch", btnWatch);
    f("btnBuy", btnBuy);
    f("txtTime", txtTime);
    f("txtPriceHeart", txtPriceHeart);
    f("txtNext", txtNext);
    f("video", video);
    f("hearts", hearts);
    f.Action("BuyHeartForGems", &PopupHeart::BuyHeartForGems);
    f.Action("WatchAdsHeart", &PopupHeart::WatchAdsHeart);
}
