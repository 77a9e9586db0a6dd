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
    static void OnPlayEffect(Node& picture);  // makes a new picture pop up, here or on a card

    void Fields(FieldList& f) override;

    TapCooldown cooldown;  // of the button that buys the upgrade

  private:
    void ShowStat(int line, bool isFullyUpgraded);  // one of the two values that an upgrade can change
    void ShowPrice();

    ItemUpgrade upgrade{};
};
