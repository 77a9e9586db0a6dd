// The languages of the game, each by the name its speakers give it. A tap changes all texts at once.
#pragma once
#include "popups/UIPopup.h"

class SettingLanguage : public UIPopup {
  protected:
    void OnShow() override;

  private:
    void MarkCurrent();
    void Choose(const std::string& language);
};
