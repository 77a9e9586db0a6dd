// Describes a restaurant that is still locked: how many keys are needed to open it, and the reward for
// opening it. The button leads to the next key or, once the player has all of them, to the screen that opens the
// restaurant.
#pragma once
#include "worldmap/screens/KeysPopup.h"

class Image;

class UIRestaurantInfo : public KeysPopup {
  public:
    void OnSetData(int restaurant);  // call this right after opening the popup
    void OnClickOKButton();

    void Fields(FieldList& f) override;

  private:
    Ref<Image> imgRes;
    Ref<Text> txtRestaurant;
    bool canOpen = false;  // the player has all keys for it
};
