// A row in the list of achievements. It shows the progress towards one tier and the gems for reaching it.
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
