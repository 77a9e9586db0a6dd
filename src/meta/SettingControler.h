// The settings: sounds and notices, the language, and the ways to the game's makers. Buttons that lead nowhere for now are
// left out, and the others close up.
#pragma once
#include "app/OwedPrizes.h"
#include "popups/UIPopup.h"

class SettingControler : public UIPopup {
  public:
    void SettingSound();
    void SettingMusic();
    void SettingNotifi();
    void OnSelectLanguage();
    void OpenAccount();  // friends, or the way to them
    void RateUs();
    void SendEmail();
    void LogoutFB();  // the game's page in the social network; the first visit brings gems
    void OnClickButtonGiftCode();
    void ShowMorgame();

    void Fields(FieldList& f) override;
    void OnUncovered() override;

  protected:
    void OnShow() override;

  private:
    void ShowButtons();
    Task ThankForVisit();
    OwedPrizes gift;
    bool hasGift = false;  // a code waits for this device
};
