// A letter from the regular guests of a finished world, which leads on to the next one. It opens as soon as
// the map is free, or after the next start if the game was closed before that: see DueScreens.cpp.
#pragma once
#include "popups/UIPopup.h"

class Letter : public UIPopup {
  public:
    static std::string PendingKey(int world);  // the key that is stored until the letter has opened

  protected:
    void OnShow() override;
};
