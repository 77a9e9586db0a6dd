// Plays from the title screen on, across several scenes, by taps alone.
#pragma once
#include "level/GameManage.h"
#include "popups/UIPopup.h"
#include "state/GameSetting.h"
#include "support/Cook.h"
#include "support/FollowTutorial.h"
#include "support/SaveScreenshot.h"
#include "tutorials/TutorialHC.h"

struct PlaySession {
    Playthrough& play;

    bool WaitFor(const std::string& name, std::chrono::duration<double> timeout = 20s) const {
        bool isShown = play.AdvanceUntil([&] { return play.IsShown(name); }, timeout);
        if (isShown) play.Advance(0.8s);  // until its opening animation is over
        return isShown;
    }
    bool WaitForScene(const std::string& scene) const {
        return play.AdvanceUntil([&] { return TheStage().SceneName() == scene; }, 20s);
    }
    bool PlayLevel() const {  // with its tutorials; returns whether the player has won
        if (!play.AdvanceUntil([] { return GameManage::Instance() && GameSetting.isStartGame; }, 30s))
            return false;
        Cook cook(play);
        auto isOver = [&] { return play.IsShown("button-continue") || GameSetting.isGameLose; };
        for (int i = 0; i < 60 && !isOver(); ++i) {
            FollowTutorial(play);
            cook.PlayUntil([&] { return isOver() || TutorialHC::Instance(); }, 10s);
            if (i % 4 == 0) SaveScreenshot("level-" + std::to_string(GameSetting.Num_Levels));
        }
        return play.IsShown("button-continue");
    }
};
