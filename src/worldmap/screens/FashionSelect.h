// The chef before a level: her outfits one after the other. She keeps on what is hers; what is not can be bought, and until
// then no level begins.
#pragma once
#include "platform/scene/Component.h"

class FashionSelect : public Component {
  public:
    void ClickNext();
    void ClickPre();
    void btnSelect();  // buys the one that shows

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    void GoTo(int outfit);
    void SetSkin(const char* clip);

    int idSelect = 0;
    Ref<Node> btnPlay, wallet;
};
