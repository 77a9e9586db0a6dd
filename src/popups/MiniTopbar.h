// The small wallet in the corner of a screen where the player earns or spends. It shows the player's coins,
// gems, hearts and boosters, or those of them that its layout has (node "mini-top-bar"). A tap on one opens the
// shop. Each screen has a bar of its own, so closing a screen uncovers the bar below.
#pragma once
#include "platform/scene/Component.h"
#include "ui_fx/AnimatedNumber.h"

class MiniTopbar : public Component {
  public:
    static Ref<MiniTopbar> Instance();  // the bar of the topmost screen; null if there is none
    static void UpdateTopbar();         // all bars count up or down to what the player has now

    bool opensShop = true;  // false in the popup that shows a purchase

    void ShakeWallet(std::string_view wallet);       // when the player can't pay a price: "wallet-gems"
    Vec2 PositionOf(std::string_view wallet) const;  // where its rewards fly to, on the canvas

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    void SlideIn();
    void Refresh();
    void ShowHearts();  // their number, or how long they are still unlimited
    AnimatedNumber txtCoin, txtGem, txtBoost;
    Ref<Text> txtHeart;
    Ref<Node> unlimitedIcon;
    float slideOffset = 0;  // how far the bar still has to slide down
};
