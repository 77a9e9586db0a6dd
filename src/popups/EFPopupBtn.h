// Sits on the panel of a screen, or on a page or tab, and animates the listed parts whenever it is enabled: buttons slide in,
// rewards fade in, shines sweep across the buttons. A UIPopup scales its own panel; any other panel is scaled here.
// Everything runs in real time, because the level below may be paused.
#pragma once
#include "platform/scene/Component.h"
#include "ui_fx/Entrance.h"

class EFPopupBtn : public Component {
  public:
    std::vector<Entrance> Btn;
    struct Light {
        Ref<Node> LightEfBtn;
        float duration = 0, durationShowFull = 0;  // delays in seconds, as in Entrance
        void Fields(FieldList& f);

        Vec2 position;  // start position
    };
    std::vector<Light> LightBtn;

    float TimeWaitBeforeShowBtn = 0.1f, TimeBack = 0.4f, Range = 50;
    float RangeRunLight = 450, timerunLight = 1;
    bool ScaleWhenShowPopup = true, ScalePopupSlow = false;

    void BringInButtons();  // for a panel that lists nothing: wide buttons slide up, small ones pop up

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

  private:
    void BringIn(bool full);
    Task MoveBtn(bool full);
    void ScalePopup();
    void RunLights(bool full);
    Task HidePages();
    void RestAll();

    bool movesPanel = true;
    Vec2 panelScale{1, 1};
    TaskHandle entrance;
};
