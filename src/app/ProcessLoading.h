// The loading screen, which switches to another scene: `ProcessLoading::StartLoading(GameConstan.id_map)`. The old
// scene is destroyed, often together with the caller. The title screen is a loading screen, too.
#pragma once
#include "platform/scene/Component.h"

class ProgressBar;
class Text;

class ProcessLoading : public Component {
  public:
    static Ref<ProcessLoading> Instance();  // null if no loading screen is shown, or if it is already fading out

    // Opens a scene after at least `delay` seconds of real time. Does nothing and returns false if another scene
    // is being loaded or the scene's pack isn't installed. A new scene can call this as soon as it is open, even if
    // the loading screen still covers it.
    static bool StartLoading(int nextScene, float delay = 1);
    static bool IsLoading();                       // false while the title screen still checks for updates
    int NextScene() const { return sceneToOpen; }  // number of the scene that is being loaded

    void SetProcess(float fraction);  // sets the progress bar and the percentage; from 0 to 1
    // Shows the progress bar. StartLoading() calls this; the title screen does so before checking for updates.
    void ShowBar();

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    Task FadeIn();
    Task SwitchScene(int nextScene, float delay);
    void FillBar(float to, float seconds);
    void FadeOut();
    void SlideLogoAndChefIn();
    void SlideLogoAndChefOut();

    Ref<ProgressBar> barLoading;
    Ref<Text> txtProgress;
    Ref<Node> logo, rectCharacter;  // rectCharacter is the chef
    bool fadesIn = true;            // false for the title screen, which is visible from the start
    enum class State {
        Waiting,  // the title screen before StartLoading()
        Loading,
        Opened,  // the new scene is open but still covered
        Leaving  // fading out
    };
    State state = State::Waiting;
    int sceneToOpen = 0;
};
