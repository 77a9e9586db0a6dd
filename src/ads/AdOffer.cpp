#include "ads/AdOffer.h"

#include <algorithm>
#include <iterator>
#include <stdexcept>
#include <utility>
#include <vector>

#include "ads/MapAd.h"
#include "ads/RewardRaffle.h"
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
constexpr const char* DoublePlacement = "PopupWatchVideo";  // analytics name of the ad that doubles a reward

// Each ticket is a reward, and all tickets have the same chance, see RewardRaffle.h.
Reward DrawTicket(std::vector<Reward> tickets) { return TheRandom().Pick(tickets); }

struct Offer {
    std::string_view name;
    const char* placement;  // where the ad was offered, for the analytics
    Reward (*makeReward)();
    void (*recordWatched)();      // counts the ad towards a limit, see AdLimits.h
    bool canDouble = false;       // a second ad gives the same reward again
    const char* event = nullptr;  // reported to the social network when the player asks for the ad
};
constexpr Offer Offers[]{
    {.name = "map",
     .placement = "TopBarMap",
     .makeReward = [] { return DrawTicket(TicketsForMapAd()); },
     .recordWatched = [] { MapAdLimit.RecordWatched(); },
     .canDouble = true},
    // A guest on the map offers a gift for watching an ad.
    {.name = "guest",
     .placement = "CustomerAds",
     .makeReward = [] { return DrawTicket(TicketsForGuestAd()); },
     .recordWatched = [] {}},  // no limit
    // Offered when the player has closed the shop.
    {.name = "after-shop",
     .placement = "IAPAds",
     .makeReward = [] { return Reward{.gems = GameSetting.IAPAds_Gem, .reason = "IAP_ads"}; },
     .recordWatched = &AfterShopAdLimit::RecordWatched},
    {.name = "shop-gems",
     .placement = "WaringAds_WatchVideo_2",
     .makeReward = [] { return Reward{.gems = GameSetting.GemsWatchShop, .reason = "WATCH_ADS"}; },
     .recordWatched = [] { ShopAdLimit.RecordWatched(); },
     .event = "Watch_ads_shop"},
    {.name = "shop-coins",
     .placement = "WaringAds_WatchVideo_3",
     .makeReward = [] { return Reward{.coins = GameSetting.CoinsWatchShop, .reason = "WATCH_ADS"}; },
     .recordWatched = [] { ShopAdLimit.RecordWatched(); },
     .event = "Watch_ads_shop"},
};

void PlayAd(const char* placement, std::function<void(bool)> onEnd) {
    if (GameConstan.HasInternet()) return AppHooks.ShowRewardedVideo(placement, std::move(onEnd));
    AppHooks.ShowNoInternet();
    onEnd(false);
}

PendingRewards RecordAdAndReward(const Reward& reward, const Offer& offer) {
    PendingRewards pending;
    // CoundAds() adds one to the number of ads that the player has ever watched.
    Storage().Batch([&] {
        MyFirebaseTracking::CoundAds();
        offer.recordWatched();
        pending.Add(reward);
    });
    return pending;
}

// Presses "Collect" for the player after some seconds. If an offer has `canDouble`, this happens only after the
// second ad.
void CollectSoon(RewardPopup& popup) {
    constexpr float WaitSeconds = 10;
    popup.After(RealSeconds(WaitSeconds), "collect", [&popup] { popup.Collect(); });
}

void OfferDouble(RewardPopup& popup, const Reward& reward, const Offer& offer) {
    if (MapAdLimit.Remaining() == 0) return;  // the second ad counts towards this limit, too
    popup.ShowDoubleButton([popup = Ref(&popup), reward, &offer] {
        PlayAd(DoublePlacement, [popup, reward, &offer](bool isCompleted) {
            // After an ad that was closed early or couldn't play, the button appears again.
            if (!isCompleted) {
                if (popup) OfferDouble(*popup, reward, offer);
                return;
            }
            PendingRewards pending = RecordAdAndReward(reward, offer);
            // If the popup has closed, the destructor of `pending` grants the reward.
            if (!popup) return;
            popup->Add(reward, std::move(pending));
            CollectSoon(*popup);
        });
    });
}

void GiveReward(const Offer& offer) {
    const Reward reward = offer.makeReward();
    RewardPopup& popup = RewardPopup::Open(reward, RecordAdAndReward(reward, offer));
    // The popup may already be open with another reward, such as that of the wheel, whose callback must still run.
    popup.onClosed = [next = std::move(popup.onClosed)] {
        MapAd::StartCooldown();  // hides the map's ad button for some seconds
        if (next) next();
    };
    if (offer.canDouble) OfferDouble(popup, reward, offer);
    else CollectSoon(popup);
}
}  // namespace

void WatchRewardedAd(std::string_view name, std::function<void()> onWatched) {
    const auto* found = std::ranges::find(Offers, name, &Offer::name);
    if (found == std::end(Offers)) throw std::runtime_error("there is no ad offer " + std::string(name));
    const Offer& offer = *found;
    if (offer.event) AppHooks.LogAppEvent(offer.event, 1);
    PlayAd(offer.placement, [&offer, onWatched = std::move(onWatched)](bool isCompleted) {
        if (!isCompleted) return;
        if (onWatched) onWatched();
        GiveReward(offer);
    });
}

void AdOffer::Watch(const std::string& offerName) {
    if (IsClosing()) return;
    AudioManage::PlayButtonClick();
    WatchRewardedAd(offerName, [self = Ref(this)] {
        if (self) self->HidePopup();
    });
}

void AdOffer::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("Watch", &AdOffer::Watch);
}
