// Removes its node `time` seconds after it is enabled. If `_uiGoal` is set, that node then appears in its place.
// Scene files may use this component, but none does at present.
#pragma once
#include "platform/scene/Component.h"

class SelfDestroy : public Component {
  public:
    float time = 1.1f;
    bool CheckDestroy = false;  // only deactivates the node instead of removing it
    Ref<Node> _uiGoal;

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnDisable() override;
};
