// The chosen item of the upgrade screen: what it gives now and next, and the button that buys it.
#pragma once
#include "upgrades/Offers.h"

#include "platform/scene/Component.h"

class InfoUpgrade : public Component {
  public:
    void Show(const Offer& offer);
    void OnUpdateProgress(const Offer& now);  // bought: the new look pops up; no button until something else is shown
    void AwaitPause();  // it shows something else unasked: who taps on and on buys nothing that he has not looked at
    void OnClickUpgradeButton();

    void Fields(FieldList& f) override;

  private:
    void ShowGain(int line, bool full);
    void ShowPrice();
    void OnPlayEffect();

    Offer offer{};
    double sellsFrom = 0;  // real time
};
