// Plays an ad and gives its reward. The player owns the reward as soon as the ad is over: it is stored in one write with the
// ad counts, and the reward screen that follows only shows it. The table in AdOffer.cpp defines what is offered where.
#pragma once
#include <functional>
#include <string_view>

#include "popups/UIPopup.h"

// Calls `watched` if the player has watched the ad to its end.
void WatchRewardedAd(std::string_view offer, std::function<void()> watched = {});

void OfferAdAfterShop();  // on a map, a few times a day

// A screen that offers an ad: "OnClick": "Watch(guest)". It closes when the reward appears.
class AdOffer : public UIPopup {
  public:
    void Watch(const std::string& offer);
    void Fields(FieldList& f) override;
};
