// Goes by itself after some seconds, each time it shows: hidden, to be shown again, or removed. Then `_uiGoal` shows, if one is
// named. No scene uses it now: effects end by themselves.
#pragma once
#include "platform/scene/Component.h"

class SelfDestroy : public Component {
  public:
    float time = 1.1f;
    bool CheckDestroy = false;  // hides only
    Ref<Node> _uiGoal;

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnDisable() override;
};
