// A letter from the regular guests of a finished world. Closing it leads on to the next world. It opens as
// soon as no other screen is open, or after the next start if the game was closed before that: see
// DueScreens.cpp.
#pragma once
#include "popups/UIPopup.h"

class Letter : public UIPopup {
  public:
    static std::string PendingKey(int world);  // storage key that exists until the letter has opened

  protected:
    void OnShow() override;
};
