// A card on the upgrade screen. It shows the item as it looks after the next upgrade, and stars for its upgrade
// level: none, one or two. A locked item has a lock instead of the stars, and the level that unlocks it.
#pragma once
#include "platform/scene/Component.h"

struct ItemUpgrade;

class ItemHandle : public Component {
  public:
    void Show(const ItemUpgrade& upgrade);
    void SetSelected(bool selected) const;
    void SetRecommended(bool recommended) const;
    void playUnbox();  // shows how the lock opens, for an item that was unlocked since the last visit
    void OnUpgradeSuccess(const ItemUpgrade& upgrade);  // shows the item and the new star, with an animation
    void OnClickUpgradeButton();  // the card was tapped; this selects it and buys nothing

    int ItemNumber() const { return itemNumber; }

    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    Task AnimateUnlock();

    int itemNumber = 0;
    // The layout has the lock where it opens. While a card is locked, its lock is smaller and in a corner.
    Vec2 layoutLockPosition, layoutLockScale;
};
