// The shop's page of helpers: a card for each that is sold, some at once, for gems.
#pragma once
#include "platform/scene/Component.h"

class UIPopupInfo;

class BuyBosster : public Component {
  public:
    void ClickBuyBoost(int typeBoost);   // by number, from 0; asks first
    void ShowInforBoost(int typeBoost);  // what it does, or from which level on there is one
    void OnUpdateNumboost();             // the player may own more now

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    void Fill(int typeBoost);
    void Buy(int typeBoost, int price, int number);

    Ref<UIPopupInfo> PopupInfor;
};
