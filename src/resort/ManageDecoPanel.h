// The panel where the player chooses one of three styles for a finished piece. The island shows the tapped
// style at once, but only the tick button buys and keeps it. Styles that the player has bought stay available
// for free. The first style of some pieces is a gift; then the panel can't be closed until one is chosen.
#pragma once
#include "popups/UIPopup.h"
#include "resort/Island.h"

class ManageDecoPanel : public UIPopup {
  public:
    static void Open(int piece);
    static bool HasUnclaimedFreeStyle(const ResortPiece& piece);

    void onClickBtnDeco(int style);
    void onClickBtnV();  // the tick button
    void onClickBtnX();  // cancels

    Vec2 PiecePosition() const { return item.position; }
    bool IsStyleFree() const { return isStyleFree; }
    bool HasTapped() const { return hasTapped; }  // whether the player has tapped a style since it opened

    void ShowPopup(std::function<void()> callBack) override;
    void HidePopup() override;  // does nothing until the free style is chosen
    void Fields(FieldList& f) override;

  protected:
    void OnClose() override;

  private:
    void Fill(const ResortPiece& piece);
    void showHighlight();

    ResortPiece item;
    int idNewSprite = 0;
    bool isStyleFree = false, hasTapped = false;
};
