// Sells one or three boosters while the level is paused and uses one of them right away. It stays open if the
// player lacks the gems.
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
    virtual void Use() = 0;  // called once the player owns one: spends it, applies it and resumes the level

    void ShowPrices();

  private:
    void Buy(int count);
};
