// The story of the resort, and the tutorial for its first jobs. Each job rebuilds a piece of the island. The first
// piece is the hotel, whose style the player chooses. Ten times a second, the tutorial looks for the step that fits
// the stored progress and the open popup, and shows it. So it continues after a detour or a crash, and no popup
// needs to know about it.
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
        std::string popup{};                  // name of the topmost popup; "" if none is open
        bool isFreeStylePanelOpen = false;    // the panel with the styles is open for the free first choice
        bool isRestylingPanelOpen = false;    // the panel is open to change the style of a rebuilt piece
        bool hasTappedStyle = false;          // in the open panel
        bool hasJustChosenFreeStyle = false;  // in the step that has just ended
        bool knowsStory = false;              // the player has seen the story
        bool shouldTeachRestyling = false;    // this visit teaches how to change the style of a rebuilt piece
        bool knowsRestyling = false;          // the player has already opened the panel to change a style
    };
    static const Step* Find(const Situation& now, const std::set<int>& finished);

    Task TellStory();
    void Update();
    void Show(const Step& step);
    void End();

    Situation situation;
    std::set<int> finishedSteps;  // steps that were shown and have ended since the player came to the resort
    int fittingStep = 0;          // the step that fits now; it is shown after several checks in a row
    int unchangedChecks = 0;      // how many checks in a row it has fitted, not counting the first
    Ref<TutorialSpotlight> spotlight;
};
