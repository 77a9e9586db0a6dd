// The screen of the cupcake truck: collect what it brought, skip the wait for gems, or make it bring more.
#pragma once
#include "popups/TapCooldown.h"
#include "popups/UIPopup.h"

class UICupcakePupup : public UIPopup {
  public:
    void OnClaim();
    void ClaimNear();  // collects as many as fit
    void SkipWait();
    void OnClickUpgrade();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
    void OnClose() override;

  private:
    void SetInfo();
    void CheckTimeCupcake();
    void ShowStock(int number);
    void DriveIn();
    void Celebrate(bool ready);
    Task Collect(int from, int to);

    int priceOfWait = 0;  // as shown on the button
    bool isBusy = false;
    TapCooldown cooldown;
};
