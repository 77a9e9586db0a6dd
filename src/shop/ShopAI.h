// Opens when the player has too few gems to pay for something. It offers a pack that has enough gems (or else the
// largest) and, if there is one, a larger pack. Despite the name, the choice comes from a fixed table. The screen
// that needed the gems stays open below, so the player can pay there afterwards.
#pragma once
#include "popups/UIPopup.h"

class ShopAI : public UIPopup {
  public:
    static void Offer(int missingGems);  // the price minus the gems that the player has

    void CheckShowPack(int missingGems);  // chooses the packs to offer
    void ClickMoreOffer();                // opens the shop instead

    void OnUncovered() override;  // closes the popup if the player has enough gems now
    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    int gemPrice = 0;  // the price that the player couldn't pay
};
