// A letter from the regular guests of a finished world. Closing it leads on to the next world. DueScreens.cpp
// opens it as soon as no other screen is open. If the game is closed before that, it opens after the next
// start.
#pragma once
#include "popups/UIPopup.h"

class Letter : public UIPopup {
  public:
    static std::string PendingKey(int world);  // a storage key that exists while the letter is waiting to open

  protected:
    void OnShow() override;
};
