// A guest's payment: counted once, whatever collects it.
#pragma once
#include "platform/scene/Component.h"

class CustomerObject;

class ClickCoin : public Component {
  public:
    Ref<CustomerObject> guest;
    int id = 0;  // the place the coins fly from, 1 to 7

    void Open(int number);  // he has taken his place; his coins are awaited
    void Pay(int coins);    // once: later ones change nothing
    void Close();           // he left: nothing is awaited any more

    void OnDisable() override;

  private:
    bool awaited = false, isClick = false;
};
