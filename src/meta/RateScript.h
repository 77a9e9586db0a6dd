// Asks the player to rate the game in the app store, after every few wins until they have gone there.
#pragma once
#include "popups/UIPopup.h"

class RateScript : public UIPopup {
  public:
    void Rate();
    void NoThanks();

    void Fields(FieldList& f) override;
};
