// A restaurant that is still closed: how many keys open it, what that brings, and the way to the next key; or it opens.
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
