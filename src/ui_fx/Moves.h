// Idle motion on maps and screens: clouds drift, boats rock, steam rises, the newest level pulses. Every value is a function of
// the time since the scene opened, added to the value in the scene file. In kitchens, guests can set things moving: see Sways.
#pragma once
#include <vector>

#include "platform/draw/Picture.h"
#include "platform/scene/Component.h"

struct Movement {
    float seconds = 3;   // one cycle of the next four
    float rises = 0;     // units
    float rocks = 0;     // degrees to either side
    float grows = 0;     // 0.08: up to 1.08 times as large
    bool fades = false;  // rises only, fades out on the way and starts again

    float turns = 0;                // degrees a second
    float drifts = 0;               // units a second; leaves the map at one end and returns at the other
    std::vector<Picture> pictures;  // shown in turn
    float changes = 0.35f;          // seconds for each

    void Fields(FieldList& f);
};

class Moves : public Component {
  public:
    Movement how;

    void Fields(FieldList& f) override { how.Fields(f); }
    void OnCreate() override;
    void OnUpdate() override;

  private:
    void Drift();

    float time = 0, phase = 0;
    Vec2 rest, restScale;
    float restRotation = 0, restOpacity = 1;
};
