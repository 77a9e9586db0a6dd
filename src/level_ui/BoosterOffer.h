// Sells a helper while the level stands still, one or three at once, and uses one of them right away. Without enough gems
// it stays open.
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
    struct Charge {  // for the statistics
        std::string reason, desc;
    };
    virtual const Booster& Kind() const = 0;
    virtual Charge Reason() const = 0;
    virtual void Use() = 0;  // the player has one: it works and is gone, and the level goes on

    void ShowPrices();

  private:
    void Buy(int number);
};
