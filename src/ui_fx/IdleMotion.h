// Idle motion on maps and screens: clouds drift, boats rock, steam rises, the current level pulses. The motion is
// relative to the position, scale and rotation that the node has when this component is created. SwayMotion is the
// counterpart for kitchens.
#pragma once
#include <vector>

#include "platform/draw/Picture.h"
#include "platform/scene/Component.h"

// By default, nothing moves.
struct Movement {
    float cycleSeconds = 3;         // length of a cycle of rising, rocking and growing
    float riseHeight = 0;           // canvas units that the node rises before it sinks back
    float rockAngle = 0;            // degrees to either side
    float growth = 0;               // 0.08: up to 1.08 times as large
    bool fadesWhileRising = false;  // the node only rises, fades out on the way and starts again, like steam

    float turnSpeed = 0;            // degrees a second, always in the same direction
    float driftSpeed = 0;           // canvas units a second to the right; wraps around at the edge of the map
    std::vector<Picture> pictures;  // shown in turn
    float pictureSeconds = 0.35f;   // seconds for each picture

    void Fields(FieldList& f);
};

class IdleMotion : public Component {
  public:
    Movement movement;

    void Fields(FieldList& f) override { movement.Fields(f); }
    void OnCreate() override;
    void OnUpdate() override;

  private:
    void Drift();

    double elapsedSeconds = 0;  // a float would stop growing after six days
    float phaseSeconds = 0;
    Vec2 restPosition, restScale;
    float restRotation = 0, restOpacity = 1;
};
