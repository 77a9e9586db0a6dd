// The details of the selected item on the upgrade screen: its values now and after the next upgrade, and the
// button that buys it.
#pragma once
#include "upgrades/ItemUpgrade.h"

#include "platform/scene/Component.h"
#include "popups/TapCooldown.h"

class InfoUpgrade : public Component {
  public:
    void Show(const ItemUpgrade& newUpgrade);
    // Call this after a purchase: the new picture pops up, and the button is hidden until the next Show().
    void OnUpdateProgress(const ItemUpgrade& newUpgrade);
    void OnClickUpgradeButton();
    static void OnPlayEffect(Node& picture);  // a new picture pops up, here or on its card

    void Fields(FieldList& f) override;

    TapCooldown cooldown;

  private:
    void ShowStat(int line, bool isFullyUpgraded);
    void ShowPrice();

    ItemUpgrade upgrade{};
};
