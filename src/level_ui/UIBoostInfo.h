// Explains one of the boosters that can be used during a level, and offers it for gems or for watching an ad.
#pragma once
#include "level_ui/BoosterOffer.h"

class UIBoostInfo : public BoosterOffer {
  public:
    // Shows the booster in this slot of BoostGameplay: 1 faster chef, 2 patience, 3 fast cooking.
    void ShowInfoBoost(int slot);
    void WatchAds();
    void Close();
    void OnUncovered() override;

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
    void OnClose() override;
    const Booster& OfferedBooster() const override;
    PurchaseReason AnalyticsReason() const override;
    void UseBooster() override;

  private:
    int IDBoost = 1;  // the slot; despite its name, not a booster's number
};
