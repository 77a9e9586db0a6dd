// Adds a guest's payment to the coins of the level. Despite the name, the player needn't tap a coin.
#pragma once
#include "platform/scene/Component.h"

class CustomerObject;

class ClickCoin : public Component {
  public:
    Ref<CustomerObject> guest;
    void Collect(int coins);  // the guest then no longer counts in GameSetting.ActiveGuests()
};
