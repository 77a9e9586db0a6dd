// The booster page of the shop. Each card sells a few boosters of one kind for gems.
#pragma once
#include "platform/scene/Component.h"

class UIPopupInfo;

class BuyBosster : public Component {
  public:
    // `typeBoost` counts from 0: it is the booster's number in state/BoosterTable.h minus 1.
    void ClickBuyBoost(int typeBoost);   // asks for confirmation, then buys
    void ShowInforBoost(int typeBoost);  // shows what the booster does, or which level unlocks it
    void CloseInfor();                   // hides that tooltip before its time is up
    void OnUpdateNumboost();             // refreshes the cards after the player's boosters have changed

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    void FillCard(int typeBoost);
    void Buy(int typeBoost, int price, int quantity);

    Ref<UIPopupInfo> PopupInfor;  // the tooltip that ShowInforBoost shows
};
