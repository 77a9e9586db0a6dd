// The question of the store for testers: shows what is in the pack and what it would cost, and says that nothing does.
#pragma once
#include "popups/UIPopup.h"

class TestShop : public UIPopup {
  public:
    static void Ask(const std::string& product, std::function<void(bool buys)> then);
    void Buy();

    void Fields(FieldList& f) override;
    void OnDestroy() override;  // closed, or its scene ended: that is a no

  private:
    std::function<void(bool buys)> answer;
};
