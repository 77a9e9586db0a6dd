// The banner on the map that announces a newly reached tier of an achievement. It stays until the player closes it,
// or taps it to open the list of achievements. While another popup is open above it, the banner is invisible.
#pragma once
#include <functional>

#include "popups/UIPopup.h"

class achievementNotice : public UIPopup {
  public:
    void OpenAwards();  // opens the list of achievements

    void Fields(FieldList& f) override;
    void ShowPopup(std::function<void()> callBack = {}) override;

  protected:
    void OnShow() override;

  private:
    void HideWhileCovered();
    bool isFadedOut = false;  // because another popup covers the banner
};
