// On a word that has a sign before it: keeps the two together in the middle of their button, however long the word is
// in the player's language. The sign is the first child of the button.
#pragma once
#include "platform/scene/Component.h"

class BesideSign : public Component {
  public:
    float gap = 10;  // between the two

    void Fields(FieldList& f) override;
    void OnEnable() override { OnUpdate(); }
    void OnUpdate() override;
};
