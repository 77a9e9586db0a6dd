// Opens when a price exceeds the player's coins: he can pay with all his coins and cover the rest in gems. The popup charges
// nothing itself; it tells the caller how much to charge.
#pragma once
#include "popups/UIPopup.h"

class ConvertCoinToGem : public UIPopup {
  public:
    using Agree = std::function<void(int coins, int gems)>;
    static void Offer(int price, Agree agree);  // calls `agree` when the player accepts, at most once

    struct Payment {
        int coins = 0, gems = 0;
    };
    static Payment PaymentFor(int price);  // based on the player's current coins

    void OnConvert();

    void Fields(FieldList& f) override;
    void OnUpdate() override;

  private:
    int price = 0;
    Agree agreed;
};
