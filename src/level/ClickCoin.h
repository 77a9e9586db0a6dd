// Takes a guest's payment.
#pragma once
#include "platform/scene/Component.h"

class CustomerObject;

class ClickCoin : public Component {
  public:
    Ref<CustomerObject> guest;
    void Collect(int coins);
};
