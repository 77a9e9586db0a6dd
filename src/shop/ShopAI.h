// Opens when the player is a few gems short. It offers the smallest pack that has enough gems and a second one
// of better value. The screen that needed the gems stays open below, so the player can pay there afterwards.
#pragma once
#include "popups/UIPopup.h"

class ShopAI : public UIPopup {
  public:
    static void Offer(int missingGems);

    void CheckShowPack(int missingGems);  // chooses the packs to offer
    void ClickMoreOffer();

    void OnUncovered() override;  // closes the popup if the player has enough gems now
    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    int neededGems = 0;
};
