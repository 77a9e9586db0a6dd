// The only way to buy something for coins or gems:
//
//     Pay({.gems = 10, .reason = "BUY_HEART"}, [this] { GameConstan.AddHeart(1), HidePopup(); });
//
// The price is taken and `give` is called in one write. If the player has too little, nothing is taken and `give`
// isn't called: he is offered gems to buy, or to pay gems in place of missing coins. If he accepts the second offer,
// `give` is called then. So everything that a purchase changes belongs in `give`, and no screen compares balances
// itself. For a price in coins, `give` can run long after the screen has gone, so it must hold the screen by `Ref`
// and work without it.
#pragma once
#include <functional>
#include <string>

struct Price {
    int coins = 0, gems = 0;  // negative counts as 0; both can be 0
    std::string reason{};     // for the analytics, with details if there are any
    std::string desc{}, detail{};
    bool reportsBoth = false;  // the analytics gets a change of coins and one of gems, even of 0
};

void Pay(const Price& price, const std::function<void()>& give);
void OfferGems(int missing);  // for callers that collect gems themselves and pass the price on
