// The clock over a pan, pot or machine. It starts when its node becomes active. Food in a pan first cooks, then
// burns; what a pot or machine makes never burns. The clock shows the cooking progress, then a tick mark and how
// soon the food burns. In the last quarter of that time a fire replaces the tick mark. Times depend on the item's
// upgrade level. The clock may cover other stations, so a tap on it counts as a tap on its own station.
#pragma once
#include <functional>
#include <string_view>

#include "platform/widgets/TouchTarget.h"

class Station;

class ClockManage : public TouchTarget {
  public:
    int item = 0;        // the item whose upgrade level sets the times; 0: the station's item
    bool burns = true;   // true for pans, false for pots and machines
    int soundGroup = 0;  // the SoundLoops::Group that its sounds belong to
    // The clock's number in FoodCooked and FoodBurnt events and in tutorials ("cooked 0"). Several clocks may have
    // the same one. -1: no tutorial waits for it.
    int eventKind = -1;

    float TimeCook = 10, TimeBurnt = 8;  // seconds until the food is cooked, and from then until it is burnt
    float time = 0;                      // seconds since the food started to cook
    bool isNull = false;       // in use, from the start until the food is taken: the opposite of IsFree()
    bool isComplete = false;   // cooked and not burnt
    bool isDone = false;       // burnt
    double burntAt = 0;        // real time when it burnt
    bool isOpenClock = false;  // running: the food cooks, or will burn if nobody takes it
    bool IsFree() const { return !isNull; }
    bool IsCooked() const { return isComplete; }
    bool IsBurnt() const { return isDone; }
    std::function<void()> onCooked;  // set by DrinkMachine

    void Begin();                 // starts the clock, or restarts it if it is running
    void GetFood();               // frees the pan: the food was taken or thrown away
    void OnUsingBoostCookfast();  // shortens the cooking time of food that is still cooking
    // When a booster rescues a lost level: food in a pan becomes freshly cooked, even if it was raw or burnt.
    void ResetUsingBoost();

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnTapped(const Pointer& pointer) override;

  private:
    void SetTimes();
    void FinishCooking();
    void BurnFood();
    Node& ShowOnlyChild(std::string_view name);  // shows this child node and hides the others
    void ShowDial(std::string_view name, float fraction);

    Ref<Station> station;
    bool isFireShown = false;
};
