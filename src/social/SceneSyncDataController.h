// Two saved games: the player says which one he goes on with, and is asked once more, for the other one is lost. If a login
// brought them together, he may take that back. The scene stands between the games, so that nothing runs while one replaces
// the other; then the game begins anew and reads everything from the store.
#pragma once
#include "popups/UIPopup.h"

class SceneSyncDataController : public UIPopup {
  public:
    // The way here, by the loading screen. The offered game may be days old: what was cooked elsewhere since is fetched meanwhile.
    static void Open();

    void clickChoiceProgress(const std::string& card);  // "LOCAL" or "CLOUD"
    void UndoLogin();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
    void OnClose() override;

  private:
    void Tell(const std::string& card, const struct SavedGame& game);
    void GoOnWith(const std::string& card);
    void GoOn();
};
