// The small wallet in the corner of a screen that earns or spends: coins, gems, hearts, helpers, as many of them as its
// layout has (node "mini-top-bar"). A tap on one leads to the shop. Each screen brings its own, so whatever closes uncovers
// the one below.
#pragma once
#include "platform/scene/Component.h"
#include "ui_fx/CountedNumber.h"

class MiniTopbar : public Component {
  public:
    static Ref<MiniTopbar> Instance();  // the topmost one that shows
    static void UpdateTopbar();         // all of them run to what the player has now

    bool opensShop = true;  // not in a parcel

    void Refuse(std::string_view wallet);         // too little in it: it shakes
    Vec2 PlaceOf(std::string_view wallet) const;  // "wallet-gems": where it flies to, on the canvas

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    void SlideIn();
    void Run();
    void ShowHearts();  // or how long they are endless
    CountedNumber txtCoin, txtGem, txtBoost;
    Ref<Text> txtHeart;
    Ref<Node> endless;  // the heart that stands for it
    float above = 0;    // its place, while it slides in
};
