// Adds a guest's payment to the coins of the level. The name is older: guests pay without a tap.
#pragma once
#include "platform/scene/Component.h"

class CustomerObject;

class ClickCoin : public Component {
  public:
    Ref<CustomerObject> guest;
    void Collect(int coins);
};
