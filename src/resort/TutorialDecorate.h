// Tells the story of the resort, then teaches the first job, which rebuilds the hotel, and how to change the hotel's
// style. Ten times a second, this tutorial looks for the step that fits the stored progress and the open popup, and
// shows it. So it continues after a detour or a crash.
#pragma once
#include <set>
#include <string>

#include "state/Singleton.h"

class TutorialSpotlight;

// Stored keys.
inline constexpr const char* JobsOpenedKey = "Decorate";  // the player has opened the list of jobs
inline constexpr const char* RestyledKey = "ChangeD";     // the player has opened the panel to change a style

class TutorialDecorate : public MonoSingleton<TutorialDecorate> {
  public:
    int CurrentStep = 0;  // number of the step on screen; 0: none

    void OnStart() override;

  private:
    struct Step;
    struct Situation {  // what the steps depend on
        int doneJobs = 0;
        std::string popup{};                 // name of the topmost popup; "" if none is open
        bool isFirstStylePanelOpen = false;  // the panel with the styles is open for the free first choice
        bool isRestylingPanelOpen = false;   // the panel is open to change the style of a rebuilt piece
        bool hasTappedStyle = false;         // in the open panel
        bool wasChoosingFirstStyle = false;  // in the step that ended last
        bool knowsStory = false;             // the player has seen the story
        bool shouldTeachRestyling = false;   // this visit teaches how to change the style of a rebuilt piece
        bool knowsRestyling = false;         // the player has already opened the panel to change a style
    };
    static const Step* Find(const Situation& now, const std::set<int>& finished);

    Task TellStory();
    void Update();
    void Show(const Step& step);
    void End();

    Situation situation;
    std::set<int> finishedSteps;  // steps that were shown and have ended since the player came to the resort
    int nextStep = 0;             // number of the step that will be shown if the next checks find it, too
    int unchangedChecks = 0;      // how many checks have found it again
    Ref<TutorialSpotlight> spotlight;
};
