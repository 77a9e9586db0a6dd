// The small bar in the corner of a popup where the player earns or spends (node "mini-top-bar"). It has wallets
// for coins, gems, hearts and boosters, or only for some of them, depending on its layout. A tap on a wallet, except
// the one for hearts, opens the shop. Each of these popups has its own bar; if several are open, only the topmost bar
// is visible.
#pragma once
#include <string_view>

#include "platform/scene/Component.h"
#include "ui_fx/AnimatedNumber.h"

class MiniTopbar : public Component {
  public:
    static Ref<MiniTopbar> Instance();  // the bar of the newest popup that has one; null if none has
    static void UpdateTopbar();         // all bars count up or down to what the player has now

    bool opensShop = true;  // false in the popup that shows what the player has bought

    Vec2 PositionOf(std::string_view wallet) const;  // where its rewards fly to, on the canvas

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    void SlideIn();
    void UpdateNumbers();
    void ShowHearts();  // shows their number, or how long they are still unlimited

    AnimatedNumber txtCoin, txtGem, txtBoost;
    Ref<Text> txtHeart;
    Ref<Node> unlimitedHeartsIcon;
    float slideOffset = 0;  // how far above its final position the bar is while it slides in
};
