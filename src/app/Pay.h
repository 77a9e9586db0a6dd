// The one way to buy something for coins or gems:
//
//     Pay({.gems = 10, .reason = "BUY_HEART"}, [this] { GameConstan.AddHeart(1), HidePopup(); });
//
// Charge and goods are one write. If the player has too little, nothing is taken and `give` isn't called: he is offered
// gems, or gems in place of the coins he lacks. When he agrees to those, `give` is called then. So all that a purchase
// changes belongs into `give`, and no screen compares balances itself. It may come long after the screen has gone: what is
// bought for coins holds its screen by `Ref` and does without it.
#pragma once
#include <functional>
#include <string>

struct Price {
    int coins = 0, gems = 0;  // below 0 counts as 0; nothing at all is a price, too
    std::string reason{};     // for the statistics, with details if there are any
    std::string desc{}, detail{};
};

void Pay(const Price& price, const std::function<void()>& give);
void OfferGems(int missing);  // for who asks for gems only to hand the price on
