// Three slots at the left edge of the screen, with boosters that the player can use during a level. Slot 1 speeds up
// the chef, 2 restores the patience of all waiting guests, 3 cooks everything in a flash. Speed and fast cooking can
// be used once and last until the level ends; patience can be used until the player has no such booster left.
#pragma once
#include "app/Boosters.h"
#include "state/OneBasedArray.h"
#include "state/Singleton.h"

class CustomerObject;

class BoostGameplay : public MonoSingleton<BoostGameplay> {
  public:
    static const Booster& BoosterInSlot(int slot);

    void UsingBoost(int slot);       // uses the booster, or offers one if the player has none
    void UseSpeedBoosterIfChosen();  // uses the speed booster if the player chose it before the level
    void CheckUnlockBoost();         // unlocks and highlights boosters that are new to the player
    void ResetNumBoost();            // redraws all slots

    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    void Show(int slot);
    bool RefillPatience();
    void SendSmile(CustomerObject& guest);

    // Like Booster::IsLocked, but already false for boosters that CheckUnlockBoost has unlocked in this level.
    bool IsLocked(int slot) const;

    static constexpr int SlotCount = 3;
    static constexpr OneBasedArray<int, SlotCount> BoosterNumbers{{4, 5, 6}};  // the booster in each slot
    OneBasedArray<bool, SlotCount> isUsed, isIntroducedNow;                    // by slot, in this level
};
