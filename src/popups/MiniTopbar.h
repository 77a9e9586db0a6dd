// The small wallet in the corner of screens where the player earns or spends: coins, gems, hearts and boosters, whichever its
// layout has (node "mini-top-bar"). Tapping one opens the shop. Each screen has its own bar, so closing a screen uncovers the
// one below.
#pragma once
#include "platform/scene/Component.h"
#include "ui_fx/CountedNumber.h"

class MiniTopbar : public Component {
  public:
    static Ref<MiniTopbar> Instance();  // the topmost active one
    static void UpdateTopbar();         // all bars count to what the player has now

    bool opensShop = true;  // false in the parcel of a purchase

    void ShakeWallet(std::string_view wallet);       // shakes it, because it holds too little
    Vec2 PositionOf(std::string_view wallet) const;  // where rewards for "wallet-gems" fly to, on the canvas

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    void SlideIn();
    void Run();
    void ShowHearts();  // or the time left of unlimited hearts
    CountedNumber txtCoin, txtGem, txtBoost;
    Ref<Text> txtHeart;
    Ref<Node> endless;  // the icon of unlimited hearts
    float above = 0;    // its current offset while it slides in
};
