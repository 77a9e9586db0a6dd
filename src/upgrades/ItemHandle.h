// A card on the upgrade screen: the look that can be bought and a star for each upgrade made, or a lock with the level that
// opens it.
#pragma once
#include "platform/scene/Component.h"

struct ItemUpgrade;

class ItemHandle : public Component {
  public:
    void Show(const ItemUpgrade& upgrade);
    void Mark(bool chosen) const;
    void Recommend(bool advised) const;
    void playUnbox();                               // it was unlocked since the player's last visit
    void OnUpgradeSuccess(const ItemUpgrade& now);  // the new look pops up, its star lands
    void OnClickUpgradeButton();

    int Product() const { return id; }

    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    Task Unbox();

    int id = 0;
    Vec2 lockPosition, lockSize;
};
