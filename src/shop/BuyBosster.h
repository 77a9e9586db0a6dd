// The booster page of the shop. Each card sells a few boosters of one kind for gems.
#pragma once
#include "platform/scene/Component.h"

class UIPopupInfo;

class BuyBosster : public Component {
  public:
    void ClickBuyBoost(int typeBoost);   // numbered from 0; asks for confirmation first
    void ShowInforBoost(int typeBoost);  // what it does, or which level unlocks it
    void OnUpdateNumboost();             // refreshes the cards after the player's boosters changed

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    void Fill(int typeBoost);
    void Buy(int typeBoost, int price, int quantity);

    Ref<UIPopupInfo> PopupInfor;
};
