// The screen of the cupcake truck. The player collects cupcakes, pays gems to skip the wait, or upgrades the
// truck.
#pragma once
#include "popups/UIPopup.h"

class UICupcakePupup : public UIPopup {
  public:
    // Collects the batch if the player has room for all of it. If only a part fits, asks first.
    void OnClaim();
    void ClaimNear();  // collects as many cupcakes as fit; OnClaim has checked that a batch is ready
    void SkipWait();   // for gems
    void OnClickUpgrade();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
    void OnClose() override;

  private:
    void SetInfo();              // shows the batch size and the upgrade
    void CheckTimeCupcake();     // shows the time left, or that a batch is ready
    void ShowStock(int number);  // the number of cupcakes that the player has
    void DriveIn();
    void ShowCelebration(bool isBatchReady);  // hides it if no batch is ready
    Task AnimateCollecting(int oldStock, int newStock);

    int skipPrice = 0;          // as shown on the button
    bool isCollecting = false;  // cupcakes are flying out of the truck
};
