// One guest: he comes in, takes a place, orders, waits, pays, eats and leaves. He walks from node to node of the
// grid; what he does at the end of a route depends on where he was going. Each guest counts as present once and is
// counted out once, however his visit ends.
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
    void InitDataCustomerObject(int row, CustomerObject* leader = nullptr);  // walks in from the street
    void InitDataCusTus2(int node, int row, int route);  // a tutorial's guest is at his place from the start

    // The order.
    std::vector<int> ProductID;      // dishes still to be served
    std::vector<int> LstIDFoodTemp;  // the whole order by slot of the bubble; -1: served
    int PriceFood = 0;               // the bill so far
    int ID_Cus = 0;                  // number of his row in the level's orders
    int ID_Order = 0;                // the kind of place he wants
    bool toFirstTable = false;       // a tutorial sends him there
    // At a table for two, each guest's `companion` is the other one. The second guest has the same order as the
    // first, shares his mood, and eats and leaves with him; he shows no bubble and pays nothing.
    Ref<CustomerObject> companion;
    bool cusfollow = false;  // this is the second guest

    // His mood, set by the patience bar.
    bool isSad = false, isAngry = false;
    bool isPlusHeart = false;  // no longer gives a like
    bool isResigned = false;   // out of patience, but he stays: looks bored and no longer cheers

    bool isOrder = false;   // at his place, waiting to be served
    bool isServe = false;   // has all he ordered
    bool isHungry = false;  // gave up waiting

    Target MoveTarget = Target::START;
    bool IsMoving = false;
    int IndexLine = 0;
    int idClick = 0;  // the chef's route to him
    GuestPlace* Place() const { return place.Get(); }
    bool IsSeated() const { return MoveTarget == Target::TAKEACHAIR; }
    bool IsAt(Vec2 canvasPosition) const;
    Vec2 BesideHead(bool onBubbleSide) const;  // canvas position for words of praise

    // Takes every dish he is still waiting for. Returns the hands they were in, in order.
    std::vector<int> TakeDishes(Hands& hands);
    bool Wants(const Hands& hands) const;

    void ExitTimeLest();  // he gives up waiting
    void TimeIsUp();      // the level's clock ran out
    void CountOut();      // he no longer counts as present
    bool IsDone() const;  // he can't change the result of the level any more
    void Celebrate();
    void PlayMood(float after);  // plays the clip for his mood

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
    CustomerObject* SeatedCompanion() const;  // the second guest at his table, once seated
    void LoadInfoOrder(int row);
    void Walk(Target to, int route);
    void ActionMove();
    void StartStep();
    void Fade(float to);
    bool HasNextRoute() const;
    Vec2 PositionOf(const Node& feet) const;
    void Arrive();
    void EnterRestaurant();
    void TakePlace();
    void LeaveRestaurant();
    void Stand();  // sets size and drawing order for his position

    void ServeProductDone(int dish, Vec2 from, float after);
    void SetDown(int dish, int slot, Vec2 from, float after);  // puts a dish on his plate
    void FindServed();
    void CusHappy();      // one dish came, others are still missing
    void CusHappyDone();  // all dishes came: he pays, eats and leaves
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
    Ref<GuestPlace> place;  // reserved when he enters
    const Seat* seat = nullptr;
    std::vector<int> path;
    size_t steps = 0;  // steps of the route taken, including the current one
    int node_ = 0;     // the grid node where he is or steps to
    int routeIndex = 0;
    float hurriesFrom = 0;       // x where the first guest started, if not at his node
    const Door* door = nullptr;  // the door he came in by; null for a tutorial's guest
    Tween step;
    TaskHandle idle, mood;
    bool showsHearts = true;
    bool present = false;
    bool leaving = false;
    bool showsOrder = true;  // his last clip while waiting was "order", not "happy"; so he begins with "happy"
};
