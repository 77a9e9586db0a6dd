// What the offers at the right edge of a map tell: how long the starter kits cost less, what is in the piggy bank and for how long.
#pragma once
#include "state/Singleton.h"
#include "ui_fx/CountedNumber.h"

class LstBtnRightManage : public MonoSingleton<LstBtnRightManage> {
  public:
    Node* PiggyButton() const;  // none while there is no piggy bank
    void CountPiggy();          // what the last win fed has landed

    void OnEnable() override;

  private:
    void ShowTimes();
    CountedNumber txtGems;
};
