// Animates the parts of a panel, page or tab whenever it is enabled: buttons slide in, rewards fade in, and a
// shine sweeps across the buttons. It also scales the panel, unless a UIPopup does that already. Everything
// runs in real time, because the level below may be paused.
#pragma once
#include "platform/scene/Component.h"
#include "ui_fx/Entrance.h"

class EFPopupBtn : public Component {
  public:
    std::vector<Entrance> Btn;
    struct Light {
        Ref<Node> LightEfBtn;
        float duration = 0, durationShowFull = 0;  // seconds until the shine starts, as in Entrance
        void Fields(FieldList& f);

        Vec2 startPosition;
    };
    std::vector<Light> LightBtn;

    float TimeWaitBeforeShowBtn = 0.1f, TimeBack = 0.4f, Range = 50;
    float RangeRunLight = 450, timerunLight = 1;
    bool ScaleWhenShowPopup = true, ScalePopupSlow = false;

    void AnimateAllButtons();  // for a panel that lists no parts: wide buttons slide up, small ones pop up

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

  private:
    void PlayEntrance(bool isFullPage);
    Task MoveBtn(bool isFullPage);
    void ScalePopup();
    void RunLights(bool isFullPage);
    Task HidePages();
    void SnapAllToRest();

    bool scalesPanel = true;
    Vec2 panelScale{1, 1};
    TaskHandle entranceTask;
};
