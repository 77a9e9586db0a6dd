// The list of jobs that the player can do now, and the progress towards the next present ("MSB" in names). Each
// job rebuilds a piece of the resort and, except for the first, costs cards. Players read "mission" for a job.
#pragma once
#include "popups/UIPopup.h"
#include "ui_fx/AnimatedNumber.h"

class MissionItem;

class MissionControl : public UIPopup {
  public:
    void CompleteJob(MissionItem& row);  // pays the cards, closes the list and reveals the rebuilt piece
    void ClaimMSB();  // called for a tap on the present: shows or hides what it contains, but doesn't claim it

    void Fields(FieldList& f) override;

    void OnUncovered() override;

  protected:
    void OnShow() override;

  private:
    void AutoClaimRewardMSB();  // opens the present if it is due; closes the list if the resort is finished
    Task OpenPresent();
    void FillRows();
    void ShowProgress();

    AnimatedNumber pearlText;  // how many cards the player has
    Ref<Node> gridView;        // contains the rows
    bool isBusy = false;       // taps are ignored, because a present or a rebuilt piece is about to be shown
};
