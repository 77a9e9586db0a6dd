// The loading screen, and the way from scene to scene: `ProcessLoading::StartLoading(GameConstan.id_map)`. It stays over
// the next scene until that one shows, so whoever asked for it may be gone by then. The title of the game is one, too.
#pragma once
#include "platform/scene/Component.h"

class ProgressBar;
class Skeleton;
class Text;

class ProcessLoading : public Component {
  public:
    static Ref<ProcessLoading> Instance();  // while it shows

    // After `delay` seconds of real time. False, and nothing happens, while another scene is on its way or if this one's pack
    // is not on the device. A scene may lead on to the next as soon as it opens.
    static bool StartLoading(int nextScene, float delay = 1);
    static bool IsLoading();
    int NextScene() const { return next; }

    void SetProcess(float part);  // bar and percentage
    void ShowBar();               // the title does while the web host is asked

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
    bool slidesIn = true;  // the curtain does, the title stands there from the start
    enum class State { Waits, Loads, Opened, Leaves };  // opened: the next scene has, but is still covered
    State state = State::Waits;
    int next = 0;
};
