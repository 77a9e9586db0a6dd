// Starts the game from the title screen once the configuration is loaded: shows the privacy policy, an update notice
// or thanks if they are due, then opens the first scene.
#pragma once
#include "state/Singleton.h"

class Text;
struct World;

class DataController : public MonoSingleton<DataController> {
  public:
    void Greet();               // for a new player: the privacy policy comes first
    void CheckUpdateVersion();  // for a returning player: announces a newer version, or thanks him for this one
    void StartGame();           // opens the first level, or the map of the player's world

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnStart() override;

  private:
    void CheckThanksUpdate();
    void FetchWorld(const World& world);
    void OpenWorld(const World& world);
    void OpenFirstWorld();
    void CheckOpenTestButton();
    void UnlockAllLevels();

    bool hasFailed = false;  // a scene has failed to open before
    Ref<Text> txtVersion, txtUnlock;
    Ref<Node> btnUnlock;
};
