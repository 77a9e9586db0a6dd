// The map of the first world, without screens that open by themselves. The store is kept on disk, so that tests can check
// what would be left if the game were killed.
#pragma once
#include "app/PendingRewards.h"
#include "support/OnTheMap.h"
#include "support/TempFolder.h"

class QuietMap : public OnTheMap {
  protected:
    QuietMap() { Storage().Open(folder / "store"); }
    ~QuietMap() override {
        TheStage().Close();
        Storage().DeleteAll(), Storage().Open("");
    }

    void OpenMap(int currentLevel = 14) {
        for (const char* tutorial : {"TutorialMap", "TutorialMap7", "TutorialCupcakeMap", "TutorialUpgrade",
                                     "UnlockNofire", "UnlockTimer", "UnlockPrice"})
            Storage().SetString(tutorial, "ok");
        GameSetting.isPlayGame = true;  // no level opens
        Open(currentLevel);
        play.Advance(1.5s);
    }
    UIPopup& OpenScreen(const char* name) {
        UIPopup* screen = OpenPopup(name);
        play.Advance(1s);
        return *screen;
    }

    // Returns what `look` would find at the next start if the game were killed now.
    int AfterKill(const std::function<int()>& look) {
        Storage().Flush();
        copy(folder / "store", folder / "killed", std::filesystem::copy_options::overwrite_existing);
        Storage().Open(folder / "killed");
        PendingRewards::GrantAll();
        int found = look();
        Storage().Flush();
        Storage().Open(folder / "store");
        return found;
    }

    TempFolder folder;
};
