// A level in the donut shop that tests can win, lose, leave or send to the background.
#pragma once
#include "level/GameManage.h"
#include "platform/device/Device.h"
#include "platform/store/KeyValueStore.h"
#include "platform/widgets/Text.h"
#include "support/Shift.h"

inline constexpr int Win = 1, Lose = 2;

inline void Hide(bool hidden) {  // sends the game to the background, or brings it back
    for (auto& call : TheDevice().onBackground) call(hidden);
}

struct RunningLevel : Shift {
    explicit RunningLevel(int level = 4, int rank = 1)
        : Shift(level, rank, [level] { Store().SetInt("Levels1", level); }) {}
    bool Sees(const std::string& screen, std::chrono::duration<double> within = 8s) {
        return AdvanceUntil([&] { return IsShown(screen); }, within);
    }
    void End(int how) { GameManage::Instance()->TestButton(how); }
    std::string Words(const std::string& node) { return Find<Text>(node)->Shown(); }
};
