// The story of the resort, and the tutorial for its first jobs. Ten times a second, the tutorial looks for the
// step that fits the stored progress and the open popup, and shows it. So it continues after a detour or a
// crash, and no popup needs to know about it.
#pragma once
#include <set>

#include "state/Singleton.h"

class TutorialSpotlight;

class TutorialDecorate : public MonoSingleton<TutorialDecorate> {
  public:
    int CurrentStep = 0;  // 0: none

    void OnStart() override;

  private:
    struct Step;
    struct Situation {  // what the steps depend on
        int doneJobs = 0;
        std::string popup{};            // name of the topmost popup; "" if none is open
        bool choosesFreeStyle = false;  // the panel with the styles is open for a piece whose first style is free
        bool choosesStyle = false;      // the panel is open for another piece
        bool hasTappedStyle = false;    // in the open panel
        bool choseFreeStyle = false;    // in the step that has just ended
        bool knowsStory = false;        // the player has seen the story
        bool teachesRestyling = false;  // this visit teaches how to change the style of a rebuilt piece
        bool knowsRestyling = false;    // the player has already found that out
    };
    static const Step* Find(const Situation& now, const std::set<int>& seen);

    Task TellStory();
    void Update();
    void Show(const Step& step);
    void End();

    Situation situation;
    std::set<int> seen;     // steps that were shown and have ended since the player came to the resort
    int nextStep = 0;       // the step that fits now, but may not be shown yet
    int fittingChecks = 0;  // how many checks in a row it has fitted, not counting the first
    Ref<TutorialSpotlight> spotlight;
};
