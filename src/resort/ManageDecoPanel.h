// Gives a finished piece one of three styles. The island shows each at once; only the tick keeps it. The first style of a
// piece that comes by choice is a gift, and then there is no way out but to choose. Bought styles stay the player's.
#pragma once
#include "popups/UIPopup.h"
#include "resort/Island.h"

class ManageDecoPanel : public UIPopup {
  public:
    static void Open(int piece);
    static bool IsGiftLeft(const Decoration& piece);  // it stands there, but no style was chosen yet

    void onClickBtnDeco(int style);
    void onClickBtnV();  // the tick
    void onClickBtnX();

    Vec2 PieceAt() const { return item.at; }
    bool IsGift() const { return gift; }
    bool HasTapped() const { return tapped; }  // a style, since it opened

    void ShowPopup(std::function<void()> callBack) override;
    void HidePopup() override;  // not before a gift was chosen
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
