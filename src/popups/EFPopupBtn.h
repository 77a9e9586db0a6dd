// Hangs on the panel of a screen, or on a page or tab, and brings in what it lists whenever it shows: buttons slide, prizes
// fade in, shines cross the buttons. The panel of a UIPopup springs in by itself; any other one is scaled in here, too.
// All in real time: the level may stand still below.
#pragma once
#include "platform/scene/Component.h"
#include "ui_fx/Entrance.h"

class EFPopupBtn : public Component {
  public:
    std::vector<Entrance> Btn;
    struct Light {
        Ref<Node> LightEfBtn;
        float duration = 0, durationShowFull = 0;  // delay, as above
        void Fields(FieldList& f);

        Vec2 at;  // where it starts
    };
    std::vector<Light> LightBtn;

    float TimeWaitBeforeShowBtn = 0.1f, TimeBack = 0.4f, Range = 50;
    float RangeRunLight = 450, timerunLight = 1;
    bool ScaleWhenShowPopup = true, ScalePopupSlow = false;

    void BringInButtons();  // all of them, for a panel that lists nothing: wide ones from below, small ones pop up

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
