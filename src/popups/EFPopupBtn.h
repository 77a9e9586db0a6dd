// Animates the parts of a panel, page or tab whenever it is enabled: buttons slide in, rewards fade in, and a
// light sweeps across some buttons. It also scales the panel, unless a UIPopup does that already. Everything
// runs in real time, so Stage::timeScale can't slow or stop it.
//
// When the shop expands to show all its packs (event MoreGemIAP), the animation plays again. Parts can have
// another delay for this "full page": durationShowFull.
#pragma once
#include <vector>

#include "platform/scene/Component.h"
#include "ui_fx/Entrance.h"

class EFPopupBtn : public Component {
  public:
    std::vector<Entrance> Btn;  // the parts, from the scene file or from AnimateAllButtons()
    struct Light {
        Ref<Node> LightEfBtn;                      // the picture of the light
        float duration = 0, durationShowFull = 0;  // delays in seconds: normally, and on a full page
        void Fields(FieldList& f);

        Vec2 startPosition;
    };
    std::vector<Light> LightBtn;

    float TimeWaitBeforeShowBtn = 0.1f;           // seconds before the parts appear
    float TimeBack = 0.4f, Range = 50;            // how long and how far parts move, see Entrance::Timing
    float RangeRunLight = 450, timerunLight = 1;  // distance and seconds of a light's sweep
    bool ScaleWhenShowPopup = true;               // the panel grows from nothing; has no effect in a UIPopup
    bool ScalePopupSlow = false;                  // the panel takes three times as long to grow

    // For a panel that lists no parts: wide buttons slide up, small ones pop up, and green ones get a light.
    void AnimateAllButtons();

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

  private:
    void PlayEntrance(bool isFullPage);  // from the beginning, even if it is already playing
    Task MoveBtn(bool isFullPage);       // the steps of the entrance; call PlayEntrance() instead
    void ScalePopup();
    void RunLights(bool isFullPage);
    Task FadeOutAndDeactivate();
    void StopAndRestore();

    bool isInPopup = false;  // this node is part of a UIPopup
    Vec2 panelScale{1, 1};
    TaskHandle entranceTask;
};
