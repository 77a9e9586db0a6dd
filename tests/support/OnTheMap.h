// The map of the first world as a player sees it who has come a certain way.
#pragma once
#include <gtest/gtest.h>

#include "platform/store/KeyValueStore.h"
#include "popups/UIPopup.h"
#include "state/GameSetting.h"
#include "support/Playthrough.h"
#include "worldmap/ManageLevel.h"

class OnTheMap : public testing::Test {
  protected:
    // As a player who has won all levels before `newest` with one star and comes from `playedLast`.
    void Open(int newest, int playedLast = 0) {
        Store().SetInt("Levels1", newest);
        if (!Store().HasKey("TimeLogin"))
            Store().SetString("TimeLogin", play.now.Text());  // took today's gift
        for (int level = 1; level < newest; ++level) {
            std::string its = "1_" + std::to_string(level);
            Store().SetInt("RankLevel_" + its, 1);
            Store().SetString("GetKeyDone_" + its, "ok");
        }
        Store().SetInt("CurentKey1", newest - 1);
        Store().SetInt("LevelKeyLock1", std::max(1, (newest + 8) / 10) * 10 + 1);
        if (newest > 11) Store().SetInt("UnlockRes2", 1);
        GameSetting.Num_Levels = GameSetting.Num_LevelsTmp = playedLast;
        TheStage().Open("Map1");
        for (const DueScreen& one : AllDueScreens)
            if (std::ranges::find(mayOpen, one.screen) == mayOpen.end())
                ManageLevel::Instance()->dueScreens.shown.insert(one.screen);
    }
    int Keys() const { return Store().GetInt("CurentKey1"); }

    // What may open by itself on a map that was opened here. All else counts as seen: a new screen that is due at some level
    // breaks no test that merely stands there.
    std::vector<std::string_view> mayOpen;

    Playthrough play{{}};
};
