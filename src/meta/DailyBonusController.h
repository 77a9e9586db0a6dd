// The calendar of daily gifts. The player collects today's gift, and the calendar then highlights tomorrow's.
#pragma once
#include "app/PendingRewards.h"
#include "popups/UIPopup.h"
#include "state/DailyGift.h"

class DailyBonusController : public UIPopup {
  public:
    void OnclickBtnClaim();  // collects today's gift, or closes the popup if the player already has it

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void ShowCalendar();  // marks the gifts already taken and highlights the next one
    void FillDayCell(int day);
    Task Claim(Reward reward);  // the reward flies to the wallet

    DailyGift gift;
    PendingRewards pendingRewards;
};
