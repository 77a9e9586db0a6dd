// The panel where the player chooses one of three styles for a rebuilt piece. The island shows the tapped style
// at once, but only the tick button buys and keeps it. Styles that the player has bought stay available for
// free. For some pieces, the first choice is free; then the panel can't be closed until the player has confirmed
// a style.
#pragma once
#include <functional>

#include "popups/UIPopup.h"
#include "resort/Island.h"

class ManageDecoPanel : public UIPopup {
  public:
    static void Open(int piece);
    // Whether the piece is rebuilt, but the player hasn't made the free first choice yet.
    static bool HasUnclaimedFreeStyle(const ResortPiece& piece);

    void onClickBtnDeco(int style);  // shows the tapped style on the island
    void onClickBtnV();      // the tick button: keeps the chosen style and charges for it, unless it is free
    void onClickBtnX();      // cancels
    void ShowChosenStyle();  // on the island

    Vec2 PiecePosition() const { return shownPiece.position; }
    bool IsFreeFirstChoice() const { return isFreeFirstChoice; }
    bool HasTappedStyle() const { return hasTappedStyle; }  // since the panel opened

    void ShowPopup(std::function<void()> callBack) override;
    void HidePopup() override;
    void Fields(FieldList& f) override;

  protected:
    void OnClose() override;

  private:
    void Fill(const ResortPiece& piece);
    // Marks the chosen style and shows what it costs, if anything. The first restyling begins with all prices.
    void showHighlight();

    ResortPiece shownPiece;
    int idNewSprite = 0;  // the chosen style: at first the stored one, then the last one tapped
    bool isFreeFirstChoice = false, hasTappedStyle = false;
    bool isFirstRestyling = false;  // the tutorial explains that styles cost gems
};
