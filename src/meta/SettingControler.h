// The settings: sound, music and notifications, the language, the player's account, gift codes, and links to the
// developers.
#pragma once
#include "app/PendingRewards.h"
#include "popups/UIPopup.h"

class SettingControler : public UIPopup {
  public:
    void SettingSound();  // this function and the next two turn a setting on or off
    void SettingMusic();
    void SettingNotifi();
    void OnSelectLanguage();
    void OpenAccount();  // opens the list of friends, or the login
    void RateUs();
    void SendEmail();
    void LogoutFB();  // despite its name, opens the game's page in the social network; works once and brings gems
    void OpenPrivacyPolicy();
    void OnClickButtonGiftCode();
    void ShowMorgame();  // opens the list of the developers' other games

    void Fields(FieldList& f) override;
    void OnUncovered() override;

  protected:
    void OnShow() override;

  private:
    void UpdateButtons();
    Task RewardVisit();
    PendingRewards visitReward;  // the gems for opening the game's page, see LogoutFB
    bool hasGiftCode = false;    // the online list of gift codes has an unused one for this device
};
