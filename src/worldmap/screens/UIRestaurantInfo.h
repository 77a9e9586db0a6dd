// Describes a restaurant that is still closed: how many keys open it and what reward it brings. The button
// leads to the next key, or opens the restaurant if all keys are there.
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
    bool isReady = false;  // all its keys are there
};
