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

Prize DrawPrize(std::vector<Prize> tickets) { return TheRandom().Pick(tickets); }

struct Offer {
    std::string_view name;
    const char* placement;  // for the statistics
    Prize (*gift)();
    void (*count)();
    bool twice = false;           // a second ad gives the same reward again
    const char* event = nullptr;  // reported to the social network
};
constexpr Offer Offers[]{
    {"map", "TopBarMap", [] { return DrawPrize(TicketsOfMap()); }, [] { MapAds.RecordWatched(); }, true},
    {"guest", "CustomerAds", [] { return DrawPrize(TicketsOfGuest()); }, [] {}},
    {"after-shop", "IAPAds", [] { return Prize{.gems = GameSetting.IAPAds_Gem, .reason = "IAP_ads"}; },
     &AfterShopAds::RecordWatched},
    {"shop-gems", "WaringAds_WatchVideo_2",
     [] { return Prize{.gems = GameSetting.GemsWatchShop, .reason = "WATCH_ADS"}; },
     [] { ShopAds.RecordWatched(); }, false, "Watch_ads_shop"},
    {"shop-coins", "WaringAds_WatchVideo_3",
     [] { return Prize{.coins = GameSetting.CoinsWatchShop, .reason = "WATCH_ADS"}; },
     [] { ShopAds.RecordWatched(); }, false, "Watch_ads_shop"},
};

void PlayAd(const char* placement, std::function<void(bool)> end) {
    if (GameConstan.HasInternet()) return AppHooks.ShowRewardedVideo(placement, std::move(end));
    AppHooks.ShowNoInternet();
    end(false);
}

OwedPrizes Owe(const Prize& prize, const Offer& offer) {
    OwedPrizes owed;
    Storage().Batch([&] { MyFirebaseTracking::CoundAds(), offer.count(), owed.Owe(prize); });
    return owed;
}

void CollectSoon(RewardPopup& popup) {  // there is nothing left to choose
    popup.After(
        10, "collect", [&popup] { popup.Collect(); }, Time::Real);
}

void OfferDouble(RewardPopup& popup, const Prize& prize, const Offer& offer) {
    if (MapAds.Left() == 0) return;
    popup.OfferMore([popup = Ref(&popup), prize, &offer] {
        PlayAd(DoublePlacement, [popup, prize, &offer](bool isCompleted) {
            if (!isCompleted) return popup ? OfferDouble(*popup, prize, offer) : void();
            OwedPrizes owed = Owe(prize, offer);
            if (popup) popup->Add(prize, std::move(owed)), CollectSoon(*popup);
        });
    });
}

void HandOver(const Offer& offer) {
    const Prize prize = offer.gift();
    RewardPopup& popup = RewardPopup::Open(prize, Owe(prize, offer));
    popup.onClosed = &MapAd::StartCooldown;
    if (offer.twice) OfferDouble(popup, prize, offer);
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
