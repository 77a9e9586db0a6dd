// The loading screen, which switches from scene to scene: `ProcessLoading::StartLoading(GameConstan.id_map)`. It
// covers the next scene until that is ready, so the caller may be gone by then. The title screen is one, too.
#pragma once
#include "platform/scene/Component.h"

class ProgressBar;
class Skeleton;
class Text;

class ProcessLoading : public Component {
  public:
    static Ref<ProcessLoading> Instance();  // none unless it shows

    // Opens a scene after at least `delay` seconds of real time. Does nothing and returns false while another scene
    // is loading, or if the scene's pack isn't installed. A scene that has just opened can already load the next one.
    static bool StartLoading(int nextScene, float delay = 1);
    static bool IsLoading();
    int NextScene() const { return next; }

    void SetProcess(float fraction);  // bar and percentage, from 0 to 1
    void ShowBar();                   // the title does this while it asks the web host

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    Task ComeIn();
    Task Switch(int nextScene, float delay);
    void Fill(float to, float seconds);
    void Leave();
    void SlideIn();
    void SlideOut();

    Ref<ProgressBar> barLoading;
    Ref<Text> txtProgress;
    Ref<Node> logo, rectCharacter;
    bool slidesIn = true;  // false for the title, which is there from the start
    enum class State { Waiting, Loading, Opened, Leaving };  // Opened: the next scene is open but covered
    State state = State::Waiting;
    int next = 0;
};
