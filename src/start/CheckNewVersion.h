// The popup that offers a newer version of the game at the start. A forced update can't be skipped.
#pragma once
#include <string>

#include "popups/UIPopup.h"

class Text;

class CheckNewVersion : public UIPopup {
  public:
    // Title and content are text keys or plain text. If `force` is "YES", there is no "Later" button.
    void ShowInfo(const std::string& title, const std::string& content, const std::string& force);
    void OnClick();     // opens the app store; the popup stays open
    void ClickLater();  // starts the game

    void Fields(FieldList& f) override;

  private:
    Ref<Text> Title, txtContent;
    Ref<Node> btnOK, btnLater;
};
