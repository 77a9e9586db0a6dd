// The three boosters beside the top bar, which the player taps during a level: 1 speeds up the chef, 2
// restores the patience of all waiting guests, 3 cooks everything in a flash. Speed and fast cooking work
// once a level, patience as often as the player has one.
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
    void GiveBack();  // on a restart: returns the boosters that would have lasted until the end of the level
    void ResetNumBoost();  // redraws all slots

    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    void Show(int id);
    bool RefillPatience();
    void SendSmile(CustomerObject& guest);

    bool IsLocked(int id) const;

    static constexpr int Numbers[]{0, 4, 5, 6};  // the booster in each slot; slots are numbered from 1
    static constexpr int Slots = std::size(Numbers) - 1;
    bool isUsed[Slots + 1] = {}, isIntroducedNow[Slots + 1] = {};
};
