// Greets a new player: the game begins when he agrees to the privacy policy.
#pragma once
#include "popups/UIPopup.h"

class PolycyControl : public UIPopup {
  public:
    void clickButtonPolycy(int accept);  // 1 agrees, 0 reads the policy

    void Fields(FieldList& f) override;
    void OnShow() override;
};
