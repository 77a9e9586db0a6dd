// The clock over a pan or machine. Activating its node starts it. Food in a pan first cooks, then burns; what a
// machine makes never burns. The clock shows the cooking progress, then a tick and how soon the food burns; in the
// last quarter a fire replaces the tick. Times depend on the item's upgrade level. The clock may cover other
// stations, so a tap on it counts as a tap on its own station.
#pragma once
#include "platform/widgets/TouchTarget.h"

class Station;

class ClockManage : public TouchTarget {
  public:
    int product = 0;     // the item whose upgrade level sets the times; 0: the station's item
    bool burns = true;   // true for pans; pots and machines never burn food
    int soundGroup = 0;  // SoundLoops::Group: the sounds while it works
    int kind = -1;       // number of the pan in FoodCooked and FoodBurnt events, from 0; -1: sends none

    float TimeCook = 10, TimeBurnt = 8;
    float time = 0;
    bool isNull = false;       // occupied: from the start until the food is taken
    bool isComplete = false;   // cooked, can be taken
    bool isDone = false;       // burnt
    bool isOpenClock = false;  // cooking or burning
    bool IsFree() const { return !isNull; }
    bool IsCooked() const { return isComplete; }
    bool IsBurnt() const { return isDone; }
    std::function<void()> onCooked;  // set by DrinkMachine

    void Begin();
    void GetFood();  // the food was taken or thrown away: the place is free again
    void OnUsingBoostCookfast();
    void ResetUsingBoost();  // after a rescue: burnt food is fresh again

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnClicked(const Pointer& pointer) override;

  private:
    void SetTimes();
    void Cooked();
    void BurntUp();
    Node& Sign(std::string_view name);  // shows this child and hides the others
    void Dial(std::string_view name, float fraction);

    Ref<Station> station;
    bool warned = false;
};
