// A popup with one card that sells: starter pack, special offer, bundle of the day or helping hand. It closes when its pack
// is bought.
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
    bool wasBought = false;
};
