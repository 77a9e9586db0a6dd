// Centres a text together with its icon on their parent node, however long the text is in the player's language.
// This component belongs on the text. The icon appears to the left and must be the parent's first child.
#pragma once
#include "platform/scene/Component.h"

class IconTextLayout : public Component {
  public:
    float gap = 10;  // between icon and text

    void Fields(FieldList& f) override;
    void OnEnable() override { OnUpdate(); }
    void OnUpdate() override;
};
