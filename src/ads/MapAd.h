// The button on a map that gives gems for an ad, a limited number of times a day. After that it is grey and counts down to
// midnight.
#pragma once
#include "platform/scene/Component.h"

class MapAd : public Component {
  public:
    static bool IsThere();
    // Hides the button for a moment after each reward. It keeps its place, so that no other button moves under the finger.
    static void StartCooldown();
    static bool IsCoolingDown();
    static void Watch(Node& button);

    void OnEnable() override;
    void OnUpdate() override;

  private:
    void ShowLeft();
};
