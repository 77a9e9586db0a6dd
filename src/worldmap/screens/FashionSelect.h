// The chef on the level screen, who can be shown in each of her outfits. An outfit that the player owns is
// put on at once; any other has to be bought before the level can start.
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
