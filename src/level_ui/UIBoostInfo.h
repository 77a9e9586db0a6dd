// Explains a booster of the running level and sells it for gems or a video ad. A bought booster takes effect
// at once.
#pragma once
#include "level_ui/BoosterOffer.h"

class UIBoostInfo : public BoosterOffer {
  public:
    void ShowInfoBoost(int id);  // 1 speed, 2 patience, 3 fast cooking
    void WatchAds();
    void Close();
    void OnUncovered() override;  // a pack bought in the shop may have included one

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
    void OnClose() override;
    const Booster& Kind() const override;
    Charge Reason() const override;
    void Use() override;

  private:
    int IDBoost = 1;
};
