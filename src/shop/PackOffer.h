// A popup that offers a single pack: the starter pack, the special offer, the bundle of the day, or the helper pack
// with boosters after a lost level. After a purchase, a second popup shows what the player got. The offer closes
// right after it.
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
