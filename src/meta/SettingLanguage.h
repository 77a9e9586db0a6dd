// The languages of the game, each by its native name. A tap changes all texts immediately.
#pragma once
#include <string>

#include "popups/UIPopup.h"

class SettingLanguage : public UIPopup {
  protected:
    void OnShow() override;

  private:
    void MarkCurrent();
    void Choose(const std::string& language);  // "German": a name from Translations::Languages()
};
