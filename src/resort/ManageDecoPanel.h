// Lets the player choose one of three styles for a finished piece. The island shows each style at once, but only the tick
// keeps it. Some pieces come with a free first style; then the panel stays open until one is chosen. The player keeps the
// styles that he has bought.
#pragma once
#include "popups/UIPopup.h"
#include "resort/Island.h"

class ManageDecoPanel : public UIPopup {
  public:
    static void Open(int piece);
    static bool IsGiftLeft(const Decoration& piece);  // the piece is there, but its free style isn't chosen yet

    void onClickBtnDeco(int style);
    void onClickBtnV();  // the tick
    void onClickBtnX();

    Vec2 PieceAt() const { return item.position; }
    bool IsGift() const { return gift; }
    bool HasTapped() const { return tapped; }  // has a style been tapped since it opened?

    void ShowPopup(std::function<void()> callBack) override;
    void HidePopup() override;  // does nothing until the free style is chosen
    void Fields(FieldList& f) override;

  protected:
    void OnClose() override;

  private:
    void Fill(const Decoration& piece);
    void showHighlight();

    Decoration item;
    int idNewSprite = 0;
    bool gift = false, tapped = false;
};
