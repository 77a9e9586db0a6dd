// For tests that play across several scenes: waits for the next scene or button, and plays whole levels.
#pragma once
#include <chrono>
#include <string>

#include "level/GameManage.h"
#include "popups/UIPopup.h"
#include "state/GameSetting.h"
#include "support/FollowTutorial.h"
#include "support/KitchenBot.h"
#include "support/SaveScreenshot.h"
#include "tutorials/TutorialHC.h"

struct PlaySession {
    Playthrough& play;

    bool WaitFor(const std::string& nodePath, std::chrono::duration<double> timeout = 20s) const {
        bool isShown = play.AdvanceUntil([&] { return play.IsShown(nodePath); }, timeout);
        if (isShown) play.Advance(0.8s);  // until its opening animation is over
        return isShown;
    }
    bool WaitForScene(const std::string& scene) const {
        return play.AdvanceUntil([&] { return TheStage().SceneName() == scene; }, 20s);
    }
    bool PlayLevel() const {  // including its tutorials; returns whether the player has won
        if (!play.AdvanceUntil([] { return GameManage::Instance() && GameSetting.isStartGame; }, 30s))
            return false;
        KitchenBot bot(play);
        auto hasWon = [&] { return play.IsShown("button-continue"); };  // on the screen after a win
        auto isOver = [&] { return hasWon() || GameSetting.isGameLose; };
        constexpr int MaxRounds = 60;  // in case the level never ends
        for (int i = 0; i < MaxRounds && !isOver(); ++i) {
            FollowTutorial(play);
            bot.PlayUntil([&] { return isOver() || TutorialHC::Instance(); }, 10s);
            if (i % 4 == 0) SaveScreenshot("level-" + std::to_string(GameSetting.Num_Levels));
        }
        return hasWon();
    }
};
