// The confirmation of the test store: shows the pack and its price, and says that it costs nothing.
#pragma once
#include "popups/UIPopup.h"

class TestShop : public UIPopup {
  public:
    static void Ask(const std::string& productId, std::function<void(bool buys)> then);
    void Buy();

    void Fields(FieldList& f) override;
    void OnDestroy() override;  // counts as a no if the popup was closed or its scene has ended

  private:
    std::function<void(bool buys)> onAnswer;
};
