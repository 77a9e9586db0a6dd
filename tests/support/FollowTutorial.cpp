#include "support/FollowTutorial.h"

#include <string>

#include "support/SaveScreenshot.h"
#include "tutorials/TutorialHC.h"

std::vector<int> FollowTutorial(Playthrough& play, const std::function<void()>& onPanel) {
    std::vector<int> panelNumbers;
    constexpr int MaxRounds = 1500;  // in case the tutorial never ends
    constexpr Vec2 Anywhere{0, -100};
    for (int i = 0; i < MaxRounds && TutorialHC::Instance(); ++i) {
        auto tutorial = TutorialHC::Instance();
        if (!tutorial->IsPanelShown()) {
            play.Advance(0.1s);
            continue;
        }
        if (panelNumbers.empty() || panelNumbers.back() != tutorial->CurrentStep) {
            panelNumbers.push_back(tutorial->CurrentStep);
            play.Advance(0.6s);  // the panel fades and slides in
            SaveScreenshot("tutorial-" + std::to_string(tutorial->CurrentStep));
            if (onPanel) onPanel();
            continue;
        }
        Node* target = tutorial->Target();  // null if a tap anywhere continues, or if no tap is needed
        play.Tap(target ? target->ToCanvas() * target->Bounds().Centre() : Anywhere);
        play.Advance(0.3s);
    }
    return panelNumbers;
}
