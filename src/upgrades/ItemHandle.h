// A card on the upgrade screen. It shows the item as it looks after the next upgrade, with a star for each
// upgrade the player has, or a lock with the level that unlocks it.
#pragma once
#include "platform/scene/Component.h"

struct ItemUpgrade;

class ItemHandle : public Component {
  public:
    void Show(const ItemUpgrade& upgrade);
    void SetSelected(bool selected) const;
    void SetRecommended(bool recommended) const;
    void playUnbox();  // opens the lock of an item that was unlocked since the player's last visit
    void OnUpgradeSuccess(const ItemUpgrade& upgrade);
    void OnClickUpgradeButton();

    int Product() const { return id; }

    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    Task Unbox();

    int id = 0;
    Vec2 lockPosition, lockScale;
};
