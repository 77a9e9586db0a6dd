// Opens when the player is a few gems short. It offers the smallest pack that has enough and another of better value. The
// screen that asked for the gems stays open below, and the player can pay there afterwards.
#pragma once
#include "popups/UIPopup.h"

class ShopAI : public UIPopup {
  public:
    static void Offer(int missing);

    void CheckShowPack(int gems);  // how many are missing
    void ClickMoreOffer();

    void OnUncovered() override;  // closes it if the player has enough now
    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    int needed = 0;
};
