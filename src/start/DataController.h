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
    void CheckThanksUpdate();
    void DownloadWorld(const World& world);
    void OpenWorld(const World& world);
    void OpenFirstWorld();
    void CheckOpenTestButton();
    void UnlockAllLevels();

    bool hasFailed = false;  // the first scene couldn't be opened at the first attempt
    Ref<Text> txtVersion, txtUnlock;
    Ref<Node> btnUnlock;
};
