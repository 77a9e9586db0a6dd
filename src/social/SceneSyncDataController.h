// Lets the player choose between two saved games, and asks for confirmation because the other one is lost. If a login
// brought them together, the player can undo it. The scene exists so that nothing runs while one game replaces the other.
// Afterwards the game restarts and reads everything from the store.
#pragma once
#include "popups/UIPopup.h"

class SceneSyncDataController : public UIPopup {
  public:
    // Opens the scene by way of the loading screen. The offered game may be days old, so the latest is fetched meanwhile.
    static void Open();

    void clickChoiceProgress(const std::string& card);  // "LOCAL" or "CLOUD"
    void UndoLogin();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
    void OnClose() override;

  private:
    void FillCard(const std::string& card, const struct SavedGame& game);
    void ContinueWith(const std::string& card);
    void Restart();
};
