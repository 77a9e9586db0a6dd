// The list of jobs: those of the running phase, and how far it is to the next present.
#pragma once
#include "popups/UIPopup.h"
#include "ui_fx/CountedNumber.h"

class MissionItem;

class MissionControl : public UIPopup {
  public:
    void Do(MissionItem& row);
    void ClaimMSB();  // a tap on the present

    void Fields(FieldList& f) override;

    void OnUncovered() override;

  protected:
    void OnShow() override;

  private:
    void AutoClaimRewardMSB();  // soon, if a present is due
    Task Burst();
    void FillRows();
    void ShowProgress();

    CountedNumber pearlText;  // cards
    Ref<Node> gridView;
    bool busy = false;  // a present is on its way, or the piece of a job: a second finger has to wait
};
