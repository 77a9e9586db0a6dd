// Asks for a rating in the store after every few wins, until the player has given one.
#pragma once
#include "popups/UIPopup.h"

class RateScript : public UIPopup {
  public:
    void Rate();
    void NoThanks();

    void Fields(FieldList& f) override;
};
