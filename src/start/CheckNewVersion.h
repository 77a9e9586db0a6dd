// Tells a returning player that there is a newer version of the game. He can't skip a forced update.
#pragma once
#include "popups/UIPopup.h"

class Text;

class CheckNewVersion : public UIPopup {
  public:
    // Title and content are text keys to translate or plain text. With `force` "YES" there is no "Later" button.
    void ShowInfo(const std::string& title, const std::string& content, const std::string& force);
    void OnClick();     // opens the store
    void ClickLater();  // starts the game

    void Fields(FieldList& f) override;

  private:
    Ref<Text> Title, txtContent;
    Ref<Node> btnOK, btnLater;
};
