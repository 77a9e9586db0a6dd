// The labels of the offer buttons at the right edge of a map: how long the starter kits stay reduced, how
// many gems the piggy bank holds, and how long it stays.
#pragma once
#include "state/Singleton.h"
#include "ui_fx/AnimatedNumber.h"

class LstBtnRightManage : public MonoSingleton<LstBtnRightManage> {
  public:
    Node* PiggyButton() const;  // null while there is no piggy bank
    void CountUpPiggyGems();    // when the gems of the last win have landed

    void OnEnable() override;

  private:
    void ShowTimes();
    AnimatedNumber txtGems;
};
