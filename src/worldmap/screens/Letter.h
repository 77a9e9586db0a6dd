// What the regular guests of a finished world write, and the way to the next one. It comes as soon as the map is free, if the
// game stops before that at the next start: see DueScreens.cpp.
#pragma once
#include "popups/UIPopup.h"

class Letter : public UIPopup {
  public:
    static std::string Waits(int world);  // the key that is stored until it opens

  protected:
    void OnShow() override;
};
