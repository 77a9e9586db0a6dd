// The confirmation popup of the test store: shows the product and its price, and says that nothing is charged.
#pragma once
#include <functional>
#include <string>

#include "popups/UIPopup.h"

class TestShop : public UIPopup {
  public:
    static void Ask(const std::string& productId, std::function<void(bool accepted)> callback);
    void Buy();  // the button: accepts the purchase

    void Fields(FieldList& f) override;
    void OnDestroy() override;  // declines unless the player has accepted

  private:
    std::function<void(bool accepted)> onAnswer;
    float partsOffset = 0;  // of the contents of the pack, from their positions in the layout
};
