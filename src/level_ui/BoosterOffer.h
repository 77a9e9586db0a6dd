// The base of the screens that sell boosters while the level is paused. The player buys one booster or three,
// and one of them is used right away. The screen stays open if the player has too few gems.
#pragma once
#include <string>

#include "app/Boosters.h"
#include "popups/UIPopup.h"

class BoosterOffer : public UIPopup {
  public:
    void BuyOne() { Buy(1); }
    void BuyThree() { Buy(3); }

    void Fields(FieldList& f) override;

  protected:
    struct PurchaseReason {  // for the analytics
        std::string reason, desc;
    };
    virtual const Booster& OfferedBooster() const = 0;
    virtual PurchaseReason AnalyticsReason() const = 0;
    virtual void UseBooster() = 0;  // spends the booster, applies it and resumes the level

    void ShowPrices();

  private:
    void Buy(int count);
};
