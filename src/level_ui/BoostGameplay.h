// The three helpers beside the top bar that work in the running level: 1 the chef runs, 2 all waiting guests are patient
// again, 3 everything cooks in a flash. Speed and fast cooking work once a level, patience as long as there is some left.
#pragma once
#include "app/Boosters.h"
#include "state/Singleton.h"

class CustomerObject;

class BoostGameplay : public MonoSingleton<BoostGameplay> {
  public:
    static const Booster& Kind(int id);

    void UsingBoost(int id);  // a tap
    void UseChosen();         // what was chosen before the level
    void CheckUnlockBoost();  // opens and points at what this level teaches
    void GiveBack();          // the level begins anew: what works until its end has not done so
    void ResetNumBoost();     // the counts changed elsewhere

    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    void Show(int id);
    bool RefillPatience();
    void SendSmile(CustomerObject& guest);

    bool IsLocked(int id) const;

    static constexpr int Numbers[]{0, 4, 5, 6};  // of the helper in each slot, from 1
    static constexpr int Slots = std::size(Numbers) - 1;
    bool used[Slots + 1] = {}, taughtNow[Slots + 1] = {};
};
