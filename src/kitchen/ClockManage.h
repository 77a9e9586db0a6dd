// The clock over a pan or machine. Showing its node starts it: first the food cooks, then it burns. It shows how long the
// food still needs, then a tick and how soon it burns; in the last quarter a fire takes the place of the tick. A machine is
// done when it is done. Times come from the item's upgrade level. It lies in front of other stations: a tap on it means its
// own.
#pragma once
#include "platform/widgets/Touch.h"

class Station;

class ClockManage : public Touch {
  public:
    int product = 0;     // the item whose level sets the times; 0: that of its station
    bool burns = true;   // a pan; pots and machines don't
    int soundGroup = 0;  // SoundLoops: what is heard while it works
    int kind = -1;       // told to lessons: which pan of the kitchen, from 0; -1: nobody learns by this one

    float TimeCook = 10, TimeBurnt = 8;
    float time = 0;
    bool isNull = false;       // occupied: from the start until the food is taken
    bool isComplete = false;   // cooked, can be taken
    bool isDone = false;       // burnt
    bool isOpenClock = false;  // cooking or burning
    bool IsFree() const { return !isNull; }
    bool IsCooked() const { return isComplete; }
    bool IsBurnt() const { return isDone; }
    std::function<void()> onCooked;  // of a machine

    void Begin();
    void GetFood();  // taken or thrown away: the place is free again
    void OnUsingBoostCookfast();
    void ResetUsingBoost();  // a second chance: what burnt or was about to is fresh again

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
    Node& Sign(std::string_view name);  // of the drawing: only this one shows
    void Dial(std::string_view name, float part);

    Ref<Station> station;
    bool warned = false;
};
