// The details of the selected item on the upgrade screen: its values now and after the next upgrade, and the
// button that buys it.
#pragma once
#include "platform/scene/Component.h"
#include "upgrades/ItemUpgrade.h"

class InfoUpgrade : public Component {
  public:
    void Show(const ItemUpgrade& newUpgrade);
    // Call this after a purchase: the new item pops up, and the button is hidden until the next Show().
    void OnUpdateProgress(ItemUpgrade newUpgrade);
    void OnClickUpgradeButton();
    static void OnPlayEffect(Node& picture);  // makes a new picture pop up; the item's card calls it, too

    void Fields(FieldList& f) override;

  private:
    // Shows a value that the upgrade changes, such as the cooking time, in line 1 or 2.
    void ShowStat(int line, bool isFullyUpgraded);
    void ShowPrice();

    ItemUpgrade upgrade{};
};
