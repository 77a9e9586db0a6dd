// The three boosters beside the top bar that work in the running level: 1 speeds up the chef, 2 restores the
// patience of all waiting guests, 3 cooks everything in a flash. Speed and fast cooking can be used once a
// level, patience as long as the player has any.
#pragma once
#include "app/Boosters.h"
#include "state/Singleton.h"

class CustomerObject;

class BoostGameplay : public MonoSingleton<BoostGameplay> {
  public:
    static const Booster& Kind(int id);

    void UsingBoost(int id);  // the player tapped a slot
    void UseChosen();         // uses the booster chosen before the level
    void CheckUnlockBoost();  // unlocks and highlights the boosters that this level introduces
    void GiveBack();          // on a restart: returns boosters that should last until the end of the level
    void ResetNumBoost();     // redraws all slots after the counts changed elsewhere

    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    void Show(int id);
    bool RefillPatience();
    void SendSmile(CustomerObject& guest);

    bool IsLocked(int id) const;

    static constexpr int Numbers[]{0, 4, 5, 6};  // booster number of each slot; slots count from 1
    static constexpr int Slots = std::size(Numbers) - 1;
    bool used[Slots + 1] = {}, taughtNow[Slots + 1] = {};
};
