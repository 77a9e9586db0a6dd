// The button on a map that gives gems for watching an ad, a limited number of times a day. After the last one
// it is grey and shows the time left until midnight.
#pragma once
#include "platform/scene/Component.h"

class MapAd : public Component {
  public:
    static bool IsAvailable();  // whether the game has ads at all
    // Hides the button for some seconds. Called when the reward popup of any ad has closed.
    static void StartCooldown();
    static bool IsCoolingDown();
    // The map calls this when the button is tapped. Plays an ad or, if none is left today, says so in a tooltip.
    static void Watch(Node& button);

    void OnEnable() override;
    void OnUpdate() override;

  private:
    void Refresh();
};
