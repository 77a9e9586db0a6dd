// Rewarded ads: plays an ad and gives the reward. As soon as the ad is over, the reward is stored as pending,
// in one write with the number of ads watched; the reward popup that follows grants it. The table in
// AdOffer.cpp defines all offers.
#pragma once
#include <functional>
#include <string_view>

#include "popups/UIPopup.h"

// Calls `onWatched` if the player has watched the ad to its end.
void WatchRewardedAd(std::string_view offer, std::function<void()> onWatched = {});

void OfferAdAfterShop();  // does so only on a map, and only a few times a day

// A popup that offers an ad, with a button that has "OnClick": "Watch(guest)". It closes when the
// reward appears.
class AdOffer : public UIPopup {
  public:
    void Watch(const std::string& offer);
    void Fields(FieldList& f) override;
};
