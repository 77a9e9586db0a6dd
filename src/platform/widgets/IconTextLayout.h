// Centres a text and the icon to its left on their parent, however long the text is in the player's language.
// Belongs on the text. The icon must be the parent's first child.
#pragma once
#include "platform/scene/Component.h"

class IconTextLayout : public Component {
  public:
    float gap = 10;  // between icon and text

    void Fields(FieldList& f) override;
    void OnEnable() override { OnUpdate(); }
    void OnUpdate() override;
};
