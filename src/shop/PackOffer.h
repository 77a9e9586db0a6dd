// A popup that offers a single pack: the starter pack, the special offer, the bundle of the day, or the helper pack
// with boosters after a lost level. It closes once that pack is bought and the popup with its contents has closed.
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
