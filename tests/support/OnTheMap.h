// The map of the first world, for a player who has reached a certain level.
#pragma once
#include <gtest/gtest.h>

#include <algorithm>
#include <string>
#include <vector>

#include "platform/storage/KeyValueStore.h"
#include "popups/UIPopup.h"
#include "state/GameSetting.h"
#include "support/Playthrough.h"
#include "worldmap/ManageLevel.h"

class OnTheMap : public testing::Test {
  protected:
    // Opens the map for a player who has won every level before `currentLevel` with one star. They have just
    // played `lastLevel`, or no level if it is 0.
    void OpenMapAtLevel(int currentLevel, int lastLevel = 0) {
        Storage().SetInt("Levels1", currentLevel);
        if (!Storage().HasKey("TimeLogin")) play.MarkDailyGiftTaken();
        for (int level = 1; level < currentLevel; ++level) {
            std::string suffix = "1_" + std::to_string(level);  // world 1
            Storage().SetInt("RankLevel_" + suffix, 1);
            Storage().SetString("GetKeyDone_" + suffix, "ok");  // the player has the level's key
        }
        Storage().SetInt("CurentKey1", currentLevel - 1);
        // The gates are at the levels 11, 21, 31 and so on. The first one from `currentLevel` on is still closed.
        // Restaurant 2 is behind the gate at level 11. Restaurant 3 starts at level 41, but stays closed here.
        Storage().SetInt("LevelKeyLock1", std::max(1, (currentLevel + 8) / 10) * 10 + 1);
        if (currentLevel > 11) Storage().SetInt("UnlockRes2", 1);
        GameSetting.Num_Levels = GameSetting.LastPlayedLevel() = lastLevel;
        TheStage().Open("Map1");
        for (const DueScreen& due : DueScreenTable)
            if (std::ranges::find(allowedDueScreens, due.screen) == allowedDueScreens.end())
                ManageLevel::Instance()->dueScreens.shownScreens.insert(due.screen);
    }
    int KeyCount() const { return Storage().GetInt("CurentKey1"); }

    // The screens of DueScreenTable that may open. All others count as already shown. Otherwise a new screen that is
    // due at some level would break the tests that start there.
    std::vector<std::string_view> allowedDueScreens;

    Playthrough play{{}};
};
