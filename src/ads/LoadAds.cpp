// The popup "Loading …", shown while the player waits for an ad.
#include "platform/motion/Tween.h"
#include "popups/Parts.h"
#include "popups/UIPopup.h"

class LoadAds : public UIPopup {
    void OnShow() override {
        Animate(Part(*this, "donut")).TurnBy(-360).Over(1.2f).Ease(Ease::Linear).Loop(Forever).RealTime();
    }
};
REGISTER_COMPONENT(LoadAds);
