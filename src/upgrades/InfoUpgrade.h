// The details of the chosen item on the upgrade screen: its values now and after the next upgrade, and the button that buys it.
#pragma once
#include "upgrades/ItemUpgrade.h"

#include "platform/scene/Component.h"
#include "popups/TapCooldown.h"

class InfoUpgrade : public Component {
  public:
    void Show(const ItemUpgrade& upgrade);
    void OnUpdateProgress(const ItemUpgrade& now);  // bought: the new look pops up, and the button is gone until the next Show
    void OnClickUpgradeButton();
    static void OnPlayEffect(Node& picture);  // a new look pops up, here and on its card

    void Fields(FieldList& f) override;

    TapCooldown cooldown;

  private:
    void ShowGain(int line, bool isFull);
    void ShowPrice();

    ItemUpgrade upgrade{};
};
