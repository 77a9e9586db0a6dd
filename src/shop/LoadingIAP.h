// A progress bar that fills again and again while the game waits for the app store or a login. It disappears by
// itself after a few seconds.
#pragma once
#include "platform/scene/Component.h"

class LoadingIAP : public Component {
  public:
    static void Show();
    static void Hide();
    static bool IsShown();

    void OnEnable() override;
    void OnUpdate() override;

  private:
    double startTime = 0;  // real time when the bar appeared
};
