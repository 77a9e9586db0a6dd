// The save-conflict screen. The player picks the saved game of this device or of the game server and confirms,
// because the other one is lost, except for its purchases. If a login caused the conflict, the player can undo
// the login instead. The screen has its own scene, so that nothing else runs while one game replaces the other.
// Afterwards the game restarts and reads everything from storage.
#pragma once
#include <string>

#include "popups/UIPopup.h"

class SceneSyncDataController : public UIPopup {
  public:
    // Opens the scene by way of the loading screen. Meanwhile, the server's saved game is fetched again, because it
    // may have changed since the conflict was found.
    static void Open();

    // Asks the player to confirm the choice, "LOCAL" or "CLOUD".
    void clickChoiceProgress(const std::string& choice);
    void UndoLogin();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
    void OnClose() override;

  private:
    // `card` is the name of a node, "device" or "cloud".
    void FillCard(const std::string& card, const struct SavedGame& game);
    void ContinueWith(const std::string& choice);  // "LOCAL" or "CLOUD"
    void Restart();                                // closes this screen and loads the game again
};
