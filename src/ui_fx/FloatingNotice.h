// Makes its node rise, fade out and remove itself: "+12" over a guest, "-3" over the bin.
#pragma once
#include "platform/scene/Component.h"

class FloatingNotice : public Component {
  public:
    float riseHeight = 50, seconds = 1.2f;  // how far and how long it rises
    void Fields(FieldList& f) override;
    void OnStart() override;
};
