// Asks a new player to accept the privacy policy, then starts the game.
#pragma once
#include "popups/UIPopup.h"

class PolycyControl : public UIPopup {
  public:
    void clickButtonPolycy(int accept);  // 1 accepts, 0 opens the policy

    void Fields(FieldList& f) override;
    void OnShow() override;
};
