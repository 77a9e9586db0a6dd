// A payment lacks a few gems: the smallest pack that is enough, and one that is worth more. What asked for gems stays open below
// and lets the player pay when he has them.
#pragma once
#include "popups/UIPopup.h"

class ShopAI : public UIPopup {
  public:
    static void Offer(int missing);

    void CheckShowPack(int gems);  // that are missing
    void ClickMoreOffer();

    void OnUncovered() override;  // enough now: it goes
    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    int needed = 0;
};
