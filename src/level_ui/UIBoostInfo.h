// Explains a booster of the running level and offers it for gems or for watching an ad. It takes effect at
// once.
#pragma once
#include "level_ui/BoosterOffer.h"

class UIBoostInfo : public BoosterOffer {
  public:
    void ShowInfoBoost(int id);  // 1 speed, 2 patience, 3 fast cooking
    void WatchAds();
    void Close();
    void OnUncovered() override;  // the player may have bought a pack that contains the booster

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
    void OnClose() override;
    const Booster& Kind() const override;
    PurchaseReason Reason() const override;
    void Use() override;

  private:
    int IDBoost = 1;
};
