/*
 * Polls the current lesson in a loop: waits while it isn't lit, records and photographs a step
 * when its number changes, and taps only in later rounds.
 */
#include "support/FollowLesson.h"

#include "support/SaveScreenshot.h"
#include "tutorials/TutorialHC.h"

std::vector<int> FollowLesson(Playthrough& play, const std::function<void()>& before) {
    std::vector<int> steps;
    for (int i = 0; i < 1500 && TutorialHC::Instance(); ++i) {
        auto lesson = TutorialHC::Instance();
        if (!lesson->IsLit()) {
            play.Advance(0.1s);
            continue;
        }
        if (steps.empty() || steps.back() != lesson->CurrentStep) {
            steps.push_back(lesson->CurrentStep);
            play.Advance(0.6s);
            SaveScreenshot("lesson-" + std::to_string(lesson->CurrentStep));
            // The next round fetches the lesson again, since this callback may have changed or
            // ended it.
            if (before) before();
            continue;
        }
        Node* target = lesson->Target();
        play.Tap(target ? target->ToCanvas() * target->Bounds().Centre() : Vec2{0, -100});
        play.Advance(0.3s);
    }
    return steps;
}
