// A guest: comes in, takes a place, orders, waits, pays, eats and leaves. Guests walk from node to node of the
// walking grid; what they do at the end of a route depends on their target.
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
    void SetLook(const std::string& look);  // one of GuestLooks()
    // `row`: the guest's row in the level's orders, from 1. `leader`: null, or the first guest at a table for two
    // if this is the second.
    void InitDataCustomerObject(int row, CustomerObject* leader = nullptr);  // walks in from the street
    // For tutorials: at their place from the start. `route` identifies the place, see Seat::route. `startNode` is
    // the grid node beside it where they appear.
    void InitDataCusTus2(int startNode, int row, int route);

    // The order.
    std::vector<int> ProductID;      // dishes still to be served
    std::vector<int> LstIDFoodTemp;  // the whole order, as listed in the bubble; -1: served
    int PriceFood = 0;               // the bill so far
    int ID_Cus = 0;                  // row in the level's orders, from 1
    int ID_Order = 0;                // the kind of place they want, see SeatRequest::preference
    bool toFirstTable = false;       // a tutorial sends them to the first table if it is free
    // At a table for two, each guest's `companion` is the other one. The second guest has the same order and mood
    // as the first, eats and leaves at the same time, shows no bubble and pays nothing.
    Ref<CustomerObject> companion;
    bool cusfollow = false;  // see IsSecondGuest()

    // The mood, set by the patience bar.
    bool isSad = false, isAngry = false;
    bool isPlusHeart = false;
    bool& GivesNoLike() { return isPlusHeart; }
    bool isResigned = false;  // out of patience in a level where nobody leaves: looks bored

    bool isOrder = false;   // at their place, served or not
    bool isServe = false;   // has everything they ordered
    bool isHungry = false;  // gave up waiting and leaves

    Target MoveTarget = Target::START;
    bool IsMoving = false;
    int IndexLine = 0;  // their route out, see Seat::exitRoute
    int idClick = 0;    // the spot where the chef serves them, see ChefRoute
    GuestPlace* Place() const { return place.Get(); }
    bool IsSecondGuest() const { return cusfollow; }  // at a table for two; shares the order of the first
    // At a table, or on the way to it.
    bool IsSeated() const { return MoveTarget == Target::TAKEACHAIR; }
    bool IsDrawnAt(Vec2 canvasPosition) const;  // the figure's box contains this position
    // Canvas position beside the head, for floating text. Changes sides if the text would leave the screen.
    Vec2 BesideHead(bool onBubbleSide) const;
    // The same above the head, where it covers nobody's order; beside it if the guest is too close to the top bar.
    Vec2 AboveHead() const;

    // Takes the dishes of the order out of the chef's hands. Returns the hand that held each of them when it was
    // taken: 0 left, 1 right.
    std::vector<int> TakeDishes(Hands& hands);
    bool Wants(const Hands& hands) const;

    void Pay();                   // happens by itself, a second after the last dish
    void ExitTimeLest();          // gives up waiting
    void SendHome();              // the level's time is up
    void FadeAway();              // stops where they are, and is removed after fading out
    void RemoveFromGuestCount();  // takes them out of ActiveGuests()
    bool IsDone() const;          // can no longer change the result of the level
    void Celebrate();             // if served and not walking, cheers in a loop
    void PlayMood(float delay);   // plays the clip for the current mood after `delay` seconds

    void OnPauseAnimation();
    void UnPauseAnimation();

    Ref<StatusObject> StatusObj;  // the order bubble with the patience bar
    Ref<ClickCoin> coins;
    Ref<Meal> meal;

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnUpdate() override;
    void OnDisable() override;

  private:
    // For the first guest at a table for two: the second one, or null until they sit. Null for all other guests.
    CustomerObject* SeatedSecondGuest() const;
    void LoadInfoOrder(int row);
    void Walk(Target to, int route);
    void ActionMove();  // starts the next step of the route or, at its end, arrives
    void StartStep();   // walks to `gridNode`; also continues a step after a pause
    void Fade(float to);
    static float OffScreenX();  // just beyond the right edge
    // `position` is where a guest appears or disappears. If it is beyond the sides of a 16:9 screen, moves it beyond
    // those of a wider one, too. Otherwise returns false, and the guest must fade.
    static bool MoveOffScreen(Vec2& position);
    bool HasNextRoute() const;                // false: the guest disappears at the end of the current route
    Vec2 PositionOf(const Node& feet) const;  // converted to the coordinates of this guest's parent
    void Arrive();
    void EnterRestaurant();
    void TakePlace();
    void LeaveRestaurant();
    void UpdateDepth();  // sets size and drawing order for the current position

    void ServeProductDone(int dish, Vec2 from, float delay);  // ticks off a dish and puts it on the plate
    void PutOnPlate(int dish, Vec2 from, float delay);
    void ReceiveEarlierDishes();  // for the second guest at a table: dishes served before they sat down
    void CusHappy();              // a dish came, others are still missing
    void CusHappyDone();          // all dishes came: pays, eats and leaves
    void ShowLikeEffect();
    void SetShowsHearts(bool shown);  // sets whether a happy guest shows hearts or musical notes
    void RejectDishes(const Hands& offered);
    enum Repeat : bool { Once, Looped };
    float Play(std::string_view clip, Repeat repeat);  // sitting or standing; returns its duration in seconds
    Task AnimateWaiting();
    Task ChangeMood(float delay);
    Task Cheer();
    Task PayBill();
    Task EatAndLeave();
    void DoneLest();  // gets up and leaves, served or not

    std::string look;
    Ref<Skeleton> body;
    Ref<GuestPlace> place;       // reserved when they enter
    const Seat* seat = nullptr;  // the entry in Seats.cpp that describes `place`
    std::vector<int> path;       // the nodes of the current route
    size_t stepsTaken = 0;       // of `path`, including the current one
    int previousNode = 0;        // where the current step began
    int gridNode = 0;            // where they are, or where the current step ends
    int currentRoute = 0;
    // The x from which a level's first guest hurries to the entrance, see Door::firstGuestStartX. 0: doesn't hurry.
    float hurryStartX = 0;
    const Door* door = nullptr;  // the door they came in by; null for a tutorial's guest
    Tween step;
    TaskHandle waitingAnimation, moodAnimation;
    bool showsHearts = true;
    bool isCounted = false;  // counted in ActiveGuests()
    bool isLeaving = false;
    bool lastClipWasOrder = true;  // the last waiting clip was "order" and not "happy"
};
