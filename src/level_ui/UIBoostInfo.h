// Tells what a helper of the running level does and sells it, for gems or for a video. What is bought works at once.
#pragma once
#include "level_ui/BoosterOffer.h"

class UIBoostInfo : public BoosterOffer {
  public:
    void ShowInfoBoost(int id);  // 1 speed, 2 patience, 3 fast cooking
    void WatchAds();
    void Close();
    void OnUncovered() override;  // a basket may have brought one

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
