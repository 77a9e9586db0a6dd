// Opens the game behind the title once the configuration is there: asks and thanks first where it has to, then goes to
// the first scene.
#pragma once
#include "state/Singleton.h"

class Text;
struct World;

class DataController : public MonoSingleton<DataController> {
  public:
    void Greet();               // a new player: privacy first
    void CheckUpdateVersion();  // who has played before: news of a newer version, thanks for this one
    void StartGame();           // the first level, or the map of the player's world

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

    bool hasFailed = false;  // a map did not open
    Ref<Text> txtVersion, txtUnlock;
    Ref<Node> btnUnlock;
};
