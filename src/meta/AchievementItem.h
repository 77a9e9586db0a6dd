// A row in the list of achievements: the progress towards the next tier and its gems.
#pragma once
#include "app/PendingRewards.h"
#include "platform/scene/Component.h"

class AchievementItem : public Component {
  public:
    void Show(int achievementNumber);
    void ClickBtnClaim();

    void Fields(FieldList& f) override;

  private:
    Task Collect(int gems);

    int number = 0;
    bool isClaim = false;  // the gems are on their way to the wallet
    PendingRewards rewards;
};
