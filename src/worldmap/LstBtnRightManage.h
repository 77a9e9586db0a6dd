// The labels of the offer buttons at the right edge of a map: how much longer starter kits are on sale, how much
// longer the piggy bank is on offer, and the number of gems in it.
#pragma once
#include "state/Singleton.h"
#include "ui_fx/AnimatedNumber.h"

class LstBtnRightManage : public MonoSingleton<LstBtnRightManage> {
  public:
    Node* PiggyButton() const;  // null while there is no piggy bank
    void CountUpPiggyGems();    // call this when the gems of the last win have landed in the piggy bank

    void OnEnable() override;

  private:
    void ShowTimes();
    AnimatedNumber txtGems;
};
