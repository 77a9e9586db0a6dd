// What the regular guests of a finished world write, and the way to the next one. If the game stops before it comes, it does
// at the next start.
#pragma once
#include "ui_fx/UIPopup.h"

class Letter : public UIPopup {
  public:
    static std::string Waits(int world);  // the key that is stored until it opens
    static void Open();                   // of this world

  protected:
    void OnShow() override;
};
