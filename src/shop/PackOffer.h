// A screen with one card that sells: starter pack, special offer, bundle of the day, helping hand. It goes when its pack was
// bought.
#pragma once
#include "popups/UIPopup.h"

class PackOffer : public UIPopup {
  public:
    void OnCreate() override;
    void OnUncovered() override;

  protected:
    void OnShow() override;
    void OnClose() override;

  private:
    bool bought = false;
};
