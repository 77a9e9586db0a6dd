// The bar that runs from the tap on a price to the answer of the store, but not for ever.
#pragma once
#include "platform/scene/Component.h"

class LoadingIAP : public Component {
  public:
    static void Show();
    static void Hide();
    static bool IsShown();

    void OnEnable() override;
    void OnUpdate() override;

  private:
    double began = 0;
};
