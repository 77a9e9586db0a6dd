// Invites the player to log in to the social network. The first login brings a gift.
#pragma once
#include "app/PendingRewards.h"
#include "popups/UIPopup.h"

class UIPopupLoginFB : public UIPopup {
  public:
    void LoginFB();
    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
    void OnClose() override;

  private:
    Task FinishLogin();
    bool isClickConnectFB = false;  // a login is in progress or has succeeded
    PendingRewards gift;  // granted when its gems have flown to the wallet, or when the popup is removed
};
