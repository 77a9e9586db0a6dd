// A row in the list of achievements. It shows the progress towards the next tier and the gems that this tier
// earns.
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
    bool isClaim = false;  // true while the gems fly to the wallet
    PendingRewards rewards;
};
