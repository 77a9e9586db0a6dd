#include "level_ui/UIBoostInfo.h"

#include <string>

#include "app/AudioManage.h"
#include "app/MyFirebaseTracking.h"
#include "level/LevelState.h"
#include "level_ui/BoostGameplay.h"
#include "platform/scene/FieldList.h"
#include "platform/storage/KeyValueStore.h"
#include "popups/Parts.h"
#include "popups/StrayTaps.h"
#include "state/AppHooks.h"

REGISTER_COMPONENT(UIBoostInfo);

namespace {
constexpr float ButtonGap = 18;
}

const Booster& UIBoostInfo::OfferedBooster() const { return BoostGameplay::BoosterInSlot(IDBoost); }
BoosterOffer::PurchaseReason UIBoostInfo::AnalyticsReason() const {
    return {"BUY_BOOST", "ID_BOOSTGP_" + std::to_string(IDBoost)};
}

void UIBoostInfo::OnShow() {
    // Its buttons can cover the bin or a station that the player is about to tap.
    DelayTaps(*this, {.minSeconds = 0.2, .maxSeconds = 2, .parts = {"buy-one", "buy-three", "button-video"}});
    OnPauseGame();
    AudioManage::MuteMusicAndLoops();
}
void UIBoostInfo::OnClose() {
    UnPauseGame();
    AudioManage::PlayAllAudio();
}

void UIBoostInfo::ShowInfoBoost(int slot) {
    IDBoost = slot;
    const Booster& booster = OfferedBooster();
    ShowPrices();
    SetTextKey(*this, "title", booster.nameTextKey);
    SetTextKey(*this, "offer-text", booster.descriptionTextKey);
    ShowPicture(*this, "booster-picture", booster.picture);
    // Without ads, ShowRewardedVideo isn't installed. The button to watch one is then hidden.
    if (!AppHooks.ShowRewardedVideo) CollapseRow(*this, "button-video", ButtonGap);
}

void UIBoostInfo::OnUncovered() {
    if (OfferedBooster().Count() > 0) HidePopup();  // the player has bought the booster in the shop
}

void UIBoostInfo::UseBooster() {
    HidePopup();  // also resumes the level
    if (auto bar = BoostGameplay::Instance()) bar->UsingBoost(IDBoost);
}

void UIBoostInfo::WatchAds() {
    if (IsClosing()) return;
    if (!AppHooks.HasInternet()) return AppHooks.ShowNoInternet();
    AudioManage::PlayButtonClick();
    AppHooks.ShowRewardedVideo("BoostInfo",
                               [self = Ref<UIBoostInfo>(this), &booster = OfferedBooster()](bool watched) {
                                   if (!watched) return;
                                   Storage().Batch([&] {
                                       MyFirebaseTracking::CoundAds();
                                       booster.Count() = booster.Count() + 1;
                                       // If this screen has closed, the player keeps the booster for later.
                                       if (self && !self->IsClosing()) self->UseBooster();
                                   });
                               });
}

void UIBoostInfo::Close() {
    AudioManage::PlayButtonClose();
    HidePopup();
}

void UIBoostInfo::Fields(FieldList& f) {
    BoosterOffer::Fields(f);
    f.Action("WatchAds", &UIBoostInfo::WatchAds);
    f.Action("Close", &UIBoostInfo::Close);
}
