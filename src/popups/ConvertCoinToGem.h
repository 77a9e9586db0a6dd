// Offers to pay gems in place of missing coins. Pay() (app/Pay.h) opens this popup when a price exceeds the player's
// coins: they can pay with all their coins and cover the rest in gems. The popup charges nothing itself; it tells
// Pay() how much to charge.
#pragma once
#include <functional>

#include "popups/UIPopup.h"

class ConvertCoinToGem : public UIPopup {
  public:
    using AcceptCallback = std::function<void(int coins, int gems)>;
    static void Offer(int price, AcceptCallback onAccept);  // `onAccept` is called once, if the player accepts

    struct Payment {
        int coins = 0, gems = 0;
    };
    static Payment PaymentFor(int price);  // coins as far as they go, and gems for the rest

    void OnConvert();  // the button that accepts the offer

    void Fields(FieldList& f) override;
    void OnUpdate() override;

  private:
    int price = 0;
    AcceptCallback onAccepted;
};
