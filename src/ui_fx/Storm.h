// Endless rain with a flash of lightning every few seconds. The rain is a picture that falls a short way and jumps
// back. Its pattern repeats, so the jump can't be seen.
#pragma once
#include "platform/scene/Component.h"

class Storm : public Component {
  public:
    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnUpdate() override;

  private:
    Ref<Node> lightning;
    Vec2 startPosition;
    float elapsedSeconds = 0;
};
