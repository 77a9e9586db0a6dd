// The map of the first world, without screens that open by themselves, except `allowedDueScreens`. Storage is on
// disk, so that tests can check what would be left if the game were killed.
#pragma once
#include <filesystem>
#include <functional>

#include "app/PendingRewards.h"
#include "support/OnTheMap.h"
#include "support/TempFolder.h"

class QuietMap : public OnTheMap {
  protected:
    QuietMap() { Storage().Open(folder / "values"); }
    ~QuietMap() override {
        TheStage().Close();
        Storage().DeleteAll();
        Storage().Open("");  // "": in memory again
    }

    void OpenQuietMap(int currentLevel = 14) {
        for (const char* tutorial : {"TutorialMap", "TutorialMap7", "TutorialCupcakeMap", "TutorialUpgrade",
                                     "UnlockNofire", "UnlockTimer", "UnlockPrice"})
            Storage().SetString(tutorial, "ok");
        GameSetting.FromTitleOrResort() = true;  // no level opens by itself, except after the daily gift
        OpenMapAtLevel(currentLevel);
        play.Advance(1.5s);
    }
    UIPopup& OpenScreen(const char* name) {
        UIPopup* screen = OpenPopup(name);
        play.Advance(1s);
        return *screen;
    }

    // Returns what `readValue` would return if the game were killed right after its next write, and started again.
    int ValueIfKilledNow(const std::function<int()>& readValue) {
        Storage().Flush();
        copy(folder / "values", folder / "killed-values", std::filesystem::copy_options::overwrite_existing);
        Storage().Open(folder / "killed-values");
        PendingRewards::GrantAll();  // as at every start
        int value = readValue();
        Storage().Flush();
        Storage().Open(folder / "values");
        return value;
    }

    TempFolder folder;
};
