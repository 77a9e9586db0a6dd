// The only way to buy something for coins or gems:
//
//     Pay({.gems = 10, .reason = "BUY_HEART"}, [] { GameConstan.AddHeart(1); });
//
// Takes the price and calls `grant`, in one write to local storage. If the player has too little, takes nothing
// and opens an offer instead: to buy gems, or to pay gems for the missing coins. In the second case `grant` is
// called if the player accepts. Everything that a purchase changes therefore belongs in `grant`, and screens don't
// compare balances themselves. Whatever the currency, `grant` must be able to run after the caller has returned and its
// screen has closed: let it capture copies, hold the screen by `Ref`, and also work without it.
#pragma once
#include <functional>
#include <string>

struct Price {
    int coins = 0, gems = 0;  // both can be 0; negative numbers count as 0
    std::string reason{};     // for analytics; the next two fields are its details, such as "ID_3"
    std::string desc{}, detail{};
    bool reportsZeroAmounts = false;  // also reports a price of 0 coins or 0 gems to analytics
};

void Pay(const Price& price, const std::function<void()>& grant);
