// The chef on the level screen, where the player can look through her outfits. If the player owns the outfit on
// display, she wears it from then on; otherwise it must be bought before the level can start.
#pragma once
#include "platform/scene/Component.h"

class FashionSelect : public Component {
  public:
    void ClickNext();
    void ClickPre();
    void btnSelect();  // called by the Buy button: buys the outfit on display

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    void GoTo(int outfitId);
    void SetSkin(const char* clip);  // displays the outfit, with its price and bonus, while the chef plays `clip`

    int idSelect = 0;           // the outfit on display
    Ref<Node> btnPlay, wallet;  // the wallet (coins and gems) is visible while the outfit can be bought
};
