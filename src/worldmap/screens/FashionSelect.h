// The chef on the level screen, where the player can look through her outfits. If the player owns the outfit on
// display, she wears it from then on; otherwise it must be bought before the level can start.
#pragma once
#include "platform/scene/Component.h"

class FashionSelect : public Component {
  public:
    void ClickNext();
    void ClickPre();   // to the previous outfit
    void btnSelect();  // called by the Buy button: buys the outfit on display

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    void SelectOutfit(int outfitId);
    void SetSkin(const char* clip);  // displays outfit `idSelect`, its price and bonus; the chef plays `clip`

    int idSelect = 0;   // the outfit on display
    Ref<Node> btnPlay;  // starts the level; disabled until the outfit is bought
    Ref<Node> wallet;   // coins and gems; visible until the outfit is bought
};
