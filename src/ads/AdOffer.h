// Plays a rewarded ad and gives the reward. As soon as the ad is over, the reward is stored as pending, in one
// write with the number of ads watched. The reward popup that follows grants it. The table in AdOffer.cpp
// defines all offers.
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "popups/UIPopup.h"

// `offer` must be a name from the table, such as "shop-gems". Calls `onWatched` if the player has watched the ad to
// its end, before the reward popup opens.
void WatchRewardedAd(std::string_view offer, std::function<void()> onWatched = {});

// The shop calls this through AppHooks when it has closed. A moment later, a popup offers an ad, unless the player
// is busy by then. Does nothing outside the maps, or once AfterShopAdLimit is reached.
void OfferAdAfterShop();

// A popup that offers ads. Each button has "OnClick": "Watch(shop-gems)", with the name of an offer from the table.
// The popup closes when the player has watched the ad to its end.
class AdOffer : public UIPopup {
  public:
    void Watch(const std::string& offer);
    void Fields(FieldList& f) override;
};
