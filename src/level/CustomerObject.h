// One guest: comes in, takes a place, orders, waits, eats, pays and goes. He walks from node to node of the grid; what
// he does at the end of a way depends on where he was going. Each guest counts as present once and is counted out once,
// whatever ends his visit.
#pragma once
#include <string>
#include <vector>

#include "kitchen/Hands.h"
#include "level/Seats.h"
#include "platform/motion/Tween.h"
#include "platform/scene/Component.h"

class ClickCoin;
class GuestPlace;
class Meal;
class Skeleton;
class StatusObject;

class CustomerObject : public Component {
  public:
    void Wear(const std::string& look);
    void InitDataCustomerObject(int row, CustomerObject* follows = nullptr);  // walks in from the street
    void InitDataCusTus2(int node, int row, int route);  // a lesson's guest stands at his place at once

    // The order.
    std::vector<int> ProductID;      // dishes still to be served
    std::vector<int> LstIDFoodTemp;  // the whole order by slot of the bubble; -1: served
    int PriceFood = 0;               // the bill so far
    int ID_Cus = 0;                  // number of his order row
    int ID_Order = 0;                // the kind of place he wants
    bool toFirstTable = false;       // a lesson wants him there
    // Of a table for two: they know each other. The second one has the same order and feels, eats and goes with the first;
    // he shows no bubble and pays nothing.
    Ref<CustomerObject> companion;
    bool cusfollow = false;  // he is the second

    // How he feels; the patience bar says it.
    bool isSad = false, isAngry = false;
    bool isPlusHeart = false;  // gives no like any more
    bool isResigned = false;   // his patience is over, but he stays: wearily, without a cheer

    bool isOrder = false;   // at his place, waits to be served
    bool isServe = false;   // has all he ordered
    bool isHungry = false;  // gave up

    Target MoveTarget = Target::START;
    bool IsMoving = false;
    int IndexLine = 0;
    int idClick = 0;  // the chef's route to him
    GuestPlace* Place() const { return place.Get(); }
    bool IsSeated() const { return MoveTarget == Target::TAKEACHAIR; }
    bool IsAt(Vec2 placeOnCanvas) const;
    Vec2 BesideHead(bool whereBubbleIs) const;  // on the canvas: for words of praise

    // Takes every dish he still waits for, one after the other; tells the hands it was in.
    std::vector<int> TakeDishes(Hands& hands);
    bool Wants(const Hands& hands) const;

    void ExitTimeLest();  // he gives up
    void TimeIsUp();      // the level's clock ran out
    void CountOut();      // no longer one of those present
    bool IsDone() const;  // nothing more comes of him
    void Celebrate();
    void PlayMood(float after);  // the clip that fits how he feels

    void OnPauseAnimation();
    void UnPauseAnimation();

    Ref<StatusObject> StatusObj;  // his order bubble with the patience bar
    Ref<ClickCoin> coins;
    Ref<Meal> meal;

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnUpdate() override;
    void OnDisable() override;

  private:
    CustomerObject* Second() const;  // who sits with him by now
    void LoadInfoOrder(int row);
    void Walk(Target to, int route);
    void ActionMove();
    void StartStep();
    void Fade(float to);
    bool GoesOn() const;
    Vec2 PlaceOf(const Node& feet) const;
    void Arrive();
    void EnterRestaurant();
    void TakePlace();
    void LeaveRestaurant();
    void Stand();  // size and order of drawing follow his place in the room

    void ServeProductDone(int dish, Vec2 from, float after);
    void SetDown(int dish, int slot, Vec2 from, float after);  // on his plate
    void FindServed();
    void CusHappy();      // a dish came, others are missing
    void CusHappyDone();  // all came: he pays, eats and goes
    void ShowLikeEffect();
    void ShowHearts(bool shown);
    void PlayWrongDish(const Hands& offered);
    float Play(std::string_view clip, bool loop);
    Task IdleAlternation();
    Task Mood(float after);
    Task Cheer();
    Task Pay();
    Task EatAndGo();
    void DoneLest();

    std::string look;
    Ref<Skeleton> body;
    Ref<GuestPlace> place;  // held from the decision at the entrance on
    const Seat* seat = nullptr;
    std::vector<int> way;
    size_t steps = 0;  // of the way, gone or under way
    int node_ = 0;     // of the grid, where he is or steps to
    int wayRoute = 0;
    float hurriesFrom = 0;       // x where the first guest set off, if not at his node
    const Door* door = nullptr;  // he came in by; none if he stood there at once
    Tween step;
    TaskHandle idle, mood;
    bool showsHearts = true;
    bool present = false;
    bool leaving = false;
    bool showsOrder = true;  // while he waits, about half of the time after a happy clip; so the first one is happy
};
