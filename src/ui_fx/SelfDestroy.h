// Hides or removes its node some seconds after it is enabled, and then shows `_uiGoal` if it is set. No scene uses it at
// present: effects end by themselves.
#pragma once
#include "platform/scene/Component.h"

class SelfDestroy : public Component {
  public:
    float time = 1.1f;
    bool CheckDestroy = false;  // only hides the node
    Ref<Node> _uiGoal;

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnDisable() override;
};
