// Belongs on a text that has an icon before it. Keeps the two centred on their button, however long the text is in
// the player's language. The icon is the first child of the button.
#pragma once
#include "platform/scene/Component.h"

class IconTextLayout : public Component {
  public:
    float gap = 10;  // between icon and text

    void Fields(FieldList& f) override;
    void OnEnable() override { OnUpdate(); }
    void OnUpdate() override;
};
