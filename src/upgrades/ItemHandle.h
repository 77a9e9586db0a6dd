// A card of the upgrade screen: the look that can be bought, a star for each step taken, or a lock with its level.
#pragma once
#include "platform/scene/Component.h"

struct Offer;

class ItemHandle : public Component {
  public:
    void Show(const Offer& offer);
    void Mark(bool chosen) const;
    void Recommend(bool advised) const;
    void playUnbox();                         // it opened since the player was here last
    void OnUpgradeSuccess(const Offer& now);  // the new look pops up, its star lands
    void OnClickUpgradeButton();

    int Product() const { return id; }

    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    Task Unbox();

    int id = 0;
    Vec2 lockAt, lockSize;
};
