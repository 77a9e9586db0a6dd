// A row in the list of achievements. An achievement has several tiers. The row shows the first tier whose gems
// the player hasn't collected yet: the progress towards it, and the gems.
#pragma once
#include "app/PendingRewards.h"
#include "platform/scene/Component.h"

class AchievementItem : public Component {
  public:
    void Show(int achievementNumber);
    void ClickBtnClaim();

    void Fields(FieldList& f) override;

  private:
    Task Collect(int gems);  // the gems fly to the wallet

    int number = 0;        // of the achievement
    bool isClaim = false;  // true while Collect() runs
    PendingRewards rewards;
};
