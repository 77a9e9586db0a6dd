// Describes a restaurant that is still locked: how many keys open it, and the reward for opening it. The
// button leads to the next key, or opens the restaurant if the player has all keys.
#pragma once
#include "worldmap/screens/KeysPopup.h"

class Image;

class UIRestaurantInfo : public KeysPopup {
  public:
    void OnSetData(int restaurant);
    void OnClickOKButton();

    void Fields(FieldList& f) override;

  private:
    Ref<Image> imgRes;
    Ref<Text> txtRestaurant;
    bool canOpen = false;
};
