// The chef on the level screen, where the player can look through her outfits. She wears an outfit at once if
// the player owns it; any other must be bought before the level can start.
#pragma once
#include "platform/scene/Component.h"

class FashionSelect : public Component {
  public:
    void ClickNext();
    void ClickPre();
    void btnSelect();  // buys the outfit on display

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    void GoTo(int number);
    void SetSkin(const char* clip);

    int idSelect = 0;
    Ref<Node> btnPlay, wallet;
};
