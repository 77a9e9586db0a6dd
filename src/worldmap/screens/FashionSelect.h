// The chef on the screen that opens before a level. The player can look through her outfits there. If they own the
// outfit on display, she wears it from then on. Otherwise, the level can't start until they buy it or choose one they
// own.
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
    Ref<Node> btnPlay;  // starts the level; disabled while the player doesn't own the outfit
    Ref<Node> wallet;   // coins and gems; visible while the player doesn't own the outfit
};
