// The list of jobs in the current phase, and the progress towards the next present.
#pragma once
#include "popups/UIPopup.h"
#include "ui_fx/CountedNumber.h"

class MissionItem;

class MissionControl : public UIPopup {
  public:
    void CompleteJob(MissionItem& row);
    void ClaimMSB();  // a tap on the present

    void Fields(FieldList& f) override;

    void OnUncovered() override;

  protected:
    void OnShow() override;

  private:
    void AutoClaimRewardMSB();  // after a moment, if a present is due
    Task Burst();
    void FillRows();
    void ShowProgress();

    CountedNumber pearlText;  // cards
    Ref<Node> gridView;
    bool busy = false;  // a present or the piece of a finished job is on its way: ignores a second finger
};
