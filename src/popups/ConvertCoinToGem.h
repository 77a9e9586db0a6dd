// A price is higher than what the player has: all his coins and gems for the rest buy it, too. The popup takes nothing itself;
// it tells whoever asked what to take.
#pragma once
#include "popups/UIPopup.h"

class ConvertCoinToGem : public UIPopup {
  public:
    using Agree = std::function<void(int coins, int gems)>;
    static void Offer(int price, Agree agree);  // `agree` is called when he does, at most once

    struct Payment {
        int coins = 0, gems = 0;
    };
    static Payment InsteadOf(int price);  // with what the player has now

    void OnConvert();

    void Fields(FieldList& f) override;
    void OnUpdate() override;

  private:
    int price = 0;
    Agree agreed;
};
