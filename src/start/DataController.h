// Starts the game from the title screen after the configuration database has been read: shows the privacy policy,
// an update notice or a thank-you gift if they are due, then opens the first scene.
#pragma once
#include "state/Singleton.h"

class Text;
struct World;

class DataController : public MonoSingleton<DataController> {
  public:
    void ShowPrivacyPolicy();   // for a new player
    void CheckUpdateVersion();  // for a returning player; starts the game if there is nothing to announce
    void StartFirstGame();      // for a player who has won no level on this device
    void StartGame();  // opens the first level, the map or, if necessary, the choice between saved games

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnStart() override;

  private:
    Task StartGameAfterLogin();
    void CheckThanksUpdate();  // shows the thank-you gift after an update, otherwise starts the game
    void DownloadWorld(const World& world);
    void OpenWorld(const World& world);
    void OpenFirstWorld();       // if the player's own world can't be opened
    void CheckOpenTestButton();  // on test devices, shows btnUnlock and turns on the tools for testers
    // For btnUnlock: unlocks all levels up to the one that the table TestButton names for this device.
    void UnlockAllLevels();

    bool hasSceneFailed = false;  // a scene couldn't be opened; if it happens again, the first world opens
    Ref<Text> txtVersion, txtUnlock;  // txtUnlock is the label of btnUnlock
    Ref<Node> btnUnlock;
};
