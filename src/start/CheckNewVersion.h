// Tells who played before that there is a newer version of the game. One that is forced leaves no way on.
#pragma once
#include "popups/UIPopup.h"

class Text;

class CheckNewVersion : public UIPopup {
  public:
    // Title and content may be terms of the texts or plain words; `force` "YES" hides the way on.
    void ShowInfo(const std::string& title, const std::string& content, const std::string& force);
    void OnClick();     // to the store
    void ClickLater();  // on into the game

    void Fields(FieldList& f) override;

  private:
    Ref<Text> Title, txtContent;
    Ref<Node> btnOK, btnLater;
};
