// The screen of the cupcake truck. The player collects cupcakes, pays gems to skip the wait, or upgrades the
// truck.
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
    void ShowCelebration(bool isReady);
    Task Collect(int from, int to);

    int skipPrice = 0;    // as shown on the button
    bool isBusy = false;  // cupcakes are hopping out of the truck
    TapCooldown cooldown;
};
