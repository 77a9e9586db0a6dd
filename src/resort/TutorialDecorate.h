// The story of the resort, and the tutorial on its first jobs. It keeps checking which step fits what is stored and open, and
// highlights that. So it continues after a detour or a crash, and no screen needs to know about it.
#pragma once
#include <set>

#include "state/Singleton.h"

class TutorialSpotlight;

class TutorialDecorate : public MonoSingleton<TutorialDecorate> {
  public:
    int CurrentStep = 0;  // 0: nothing is lit

    void OnStart() override;

  private:
    struct Step;
    struct Visit {     // what the steps depend on
        int jobs = 0;  // done
        std::string screen{};
        bool choosesGift = false, choosesStyle = false, hasTapped = false;  // in the panel of styles
        bool heardStory = false, choseGift = false;
        bool learnsChange = false, knowsChange = false;  // that finished pieces can be restyled
    };
    static const Step* Find(const Visit& now, const std::set<int>& seen);

    Task TellStory();
    void Update();
    void Show(const Step& step);
    void End();

    Visit visit;
    std::set<int> seen;
    int coming = 0, looks = 0;  // the step that fits, and for how many checks it has
    Ref<TutorialSpotlight> light;
};
