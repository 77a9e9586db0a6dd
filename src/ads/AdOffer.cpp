#include "ads/AdOffer.h"

#include <algorithm>

#include "ads/MapAd.h"
#include "ads/Tickets.h"
#include "app/AudioManage.h"
#include "app/MyFirebaseTracking.h"
#include "platform/base/Random.h"
#include "platform/scene/FieldList.h"
#include "platform/storage/KeyValueStore.h"
#include "popups/RewardPopup.h"
#include "state/AdLimits.h"
#include "state/AppHooks.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"

REGISTER_COMPONENT(AdOffer);

namespace {
constexpr const char* DoublePlacement = "PopupWatchVideo";  // place of the second ad, for the statistics

Reward DrawReward(std::vector<Reward> tickets) { return TheRandom().Pick(tickets); }

struct Offer {
    std::string_view name;
    const char* placement;  // for the statistics
    Reward (*gift)();
    void (*count)();
    bool twice = false;           // a second ad gives the same reward again
    const char* event = nullptr;  // reported to the social network
};
constexpr Offer Offers[]{
    {"map", "TopBarMap", [] { return DrawReward(TicketsOfMap()); }, [] { MapAds.RecordWatched(); }, true},
    {"guest", "CustomerAds", [] { return DrawReward(TicketsOfGuest()); }, [] {}},
    {"after-shop", "IAPAds", [] { return Reward{.gems = GameSetting.IAPAds_Gem, .reason = "IAP_ads"}; },
     &AfterShopAds::RecordWatched},
    {"shop-gems", "WaringAds_WatchVideo_2",
     [] { return Reward{.gems = GameSetting.GemsWatchShop, .reason = "WATCH_ADS"}; },
     [] { ShopAds.RecordWatched(); }, false, "Watch_ads_shop"},
    {"shop-coins", "WaringAds_WatchVideo_3",
     [] { return Reward{.coins = GameSetting.CoinsWatchShop, .reason = "WATCH_ADS"}; },
     [] { ShopAds.RecordWatched(); }, false, "Watch_ads_shop"},
};

void PlayAd(const char* placement, std::function<void(bool)> end) {
    if (GameConstan.HasInternet()) return AppHooks.ShowRewardedVideo(placement, std::move(end));
    AppHooks.ShowNoInternet();
    end(false);
}

PendingRewards AddPending(const Reward& reward, const Offer& offer) {
    PendingRewards pending;
    Storage().Batch([&] { MyFirebaseTracking::CoundAds(), offer.count(), pending.Add(reward); });
    return pending;
}

void CollectSoon(RewardPopup& popup) {  // there is nothing left to choose
    popup.After(
        10, "collect", [&popup] { popup.Collect(); }, Time::Real);
}

void OfferDouble(RewardPopup& popup, const Reward& reward, const Offer& offer) {
    if (MapAds.Left() == 0) return;
    popup.OfferMore([popup = Ref(&popup), reward, &offer] {
        PlayAd(DoublePlacement, [popup, reward, &offer](bool isCompleted) {
            if (!isCompleted) return popup ? OfferDouble(*popup, reward, offer) : void();
            PendingRewards pending = AddPending(reward, offer);
            if (popup) popup->Add(reward, std::move(pending)), CollectSoon(*popup);
        });
    });
}

void HandOver(const Offer& offer) {
    const Reward reward = offer.gift();
    RewardPopup& popup = RewardPopup::Open(reward, AddPending(reward, offer));
    popup.onClosed = &MapAd::StartCooldown;
    if (offer.twice) OfferDouble(popup, reward, offer);
    else CollectSoon(popup);
}
}  // namespace

void WatchRewardedAd(std::string_view name, std::function<void()> watched) {
    const Offer& offer = *std::ranges::find(Offers, name, &Offer::name);
    if (offer.event) AppHooks.LogAppEvent(offer.event, 1);
    PlayAd(offer.placement, [&offer, watched = std::move(watched)](bool isCompleted) {
        if (!isCompleted) return;
        if (watched) watched();
        HandOver(offer);
    });
}

void AdOffer::Watch(const std::string& offer) {
    if (IsClosing()) return;
    AudioManage::PlayButtonClick();
    WatchRewardedAd(offer, [self = Ref(this)] {
        if (self) self->HidePopup();
    });
}

void AdOffer::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("Watch", &AdOffer::Watch);
}
