// Starts the game from the title screen once the configuration database is read: shows the privacy policy, an
// update notice or a thank-you gift if they are due, then opens the first scene.
#pragma once
#include "state/Singleton.h"

class Text;
struct World;

class DataController : public MonoSingleton<DataController> {
  public:
    void ShowPrivacyPolicy();   // for a new player
    void CheckUpdateVersion();  // for a returning player; starts the game if there is nothing to announce
    void StartGame();           // opens the first level, or the map of the player's world

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnStart() override;

  private:
    void CheckThanksUpdate();  // shows the thank-you gift after an update, otherwise starts the game
    void DownloadWorld(const World& world);
    void OpenWorld(const World& world);
    void OpenFirstWorld();       // if the player's own world can't be opened
    void CheckOpenTestButton();  // shows btnUnlock on test devices
    void UnlockAllLevels();      // for btnUnlock: jumps to the level that is configured for this test device

    bool hasSceneFailed = false;  // a scene couldn't be opened; after a second failure, the first world opens
    Ref<Text> txtVersion, txtUnlock;  // txtUnlock is the label of btnUnlock
    Ref<Node> btnUnlock;
};
