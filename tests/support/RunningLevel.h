// A level in the donut shop that tests can win, lose, leave or send to the background. It is the player's current
// level ("Levels1" in local storage). `rank` is the star to win, 1 to 3.
#pragma once
#include <chrono>
#include <string>

#include "level/GameManage.h"
#include "level/LevelState.h"
#include "platform/device/Device.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Text.h"
#include "support/DonutLevel.h"

inline constexpr int Win = 1, Lose = 2;  // results for RunningLevel::End

inline void SetInBackground(bool isInBackground) {
    for (auto& handler : TheDevice().onBackgroundChange) handler(isInBackground);
}

// Ends the running level without reaching its goal: all guests are gone, and no more will come.
inline void MissGoal() {
    DestroyAllCus();
    GameManage::Instance()->CusNum_Level = 0;
}

struct RunningLevel : DonutLevel {
    explicit RunningLevel(int level = 4, int rank = 1)
        : DonutLevel(level, rank, [level] { Storage().SetInt("Levels1", level); }) {}
    bool WaitFor(const std::string& screen, std::chrono::duration<double> timeout = 8s) {
        return AdvanceUntil([&] { return IsShown(screen); }, timeout);
    }
    // Ends the level at once, as testers can.
    void End(int result) { GameManage::Instance()->TestButton(result); }
    std::string TextOf(const std::string& node) { return Find<Text>(node)->PlainText(); }
};
