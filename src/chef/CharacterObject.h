// The chef. She follows taps in order, walks from node to node and does the work at each place. A tap never
// interrupts a walk. IndexPos says where she stands, and so which of her routes she can take next. She knows the
// kitchen but not the guests: they take the dishes out of her hands.
#pragma once
#include <array>
#include <deque>
#include <vector>

#include "kitchen/Hands.h"
#include "platform/motion/Tween.h"
#include "platform/scene/Component.h"
#include "state/Singleton.h"

class DishView;
class ItemClick;
class Skeleton;

// A tap that the chef has yet to follow.
struct WalkRequest {
    int route;  // index of the chef's route to the place
    Ref<ItemClick> place;
    double notBefore = 0;  // game time
};

class CharacterObject : public MonoSingleton<CharacterObject> {
  public:
    void SendChef(WalkRequest to);        // every tap goes through here
    std::deque<WalkRequest> ListTypePos;  // she follows the first one, which stays until she is done
    void OnPauseAnimation();
    void UnPauseAnimation();
    void SetAnimRun();  // for the speed booster
    void CharHappy();   // the level is won

    Hands hands;
    void ShowHands();
    bool CanUse(const ItemClick& place) const;  // a tap there would do something now
    struct Change {
        int hand = -1;  // -1: no hand fits
        int dish = 0;   // the dish in that hand afterwards
    };
    Change WouldMake(const ItemClick& place) const;  // by its `makes`; uses a dish she holds before an empty hand
    void CheckFullHand();                            // shows a sign if both hands are full

    bool IsMoving = false;

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;

  private:
    void MoveCharacter(const WalkRequest& to);
    void ActionMove();
    void StartStep();
    void Arrive();
    void StateCharDone();
    void PlayPose();
    Task GetBored();

    // What she does at a place, by its verb.
    void Work(ItemClick& place);
    void Serve(ItemClick& place);
    void StartPan(ItemClick& box);
    void Take(ItemClick& place);
    void Add(ItemClick& place);
    void TakeDrink(ItemClick& place);
    void UseTray(ItemClick& place);
    void Trash(ItemClick& bin);
    void Reach(const ItemClick& place);    // animation and sound of reaching for something
    bool Combine(const ItemClick& place);  // false if no hand fits

    Ref<Skeleton> body;
    std::array<Ref<DishView>, 2> dishes;
    struct IncomingDish {  // a dish that flies in an arc from its place to her hand
        Vec2 from;         // on the canvas
        float left;        // fraction of the path: 1 at the start, 0 in her hand
    };
    std::array<IncomingDish, 2> incoming{};
    Ref<Node> fullHands;
    std::vector<int> path;
    size_t steps = 0;
    int gridNode = 0;        // the grid node where she is or steps to
    int IndexPos = 0;        // the zone where she stands: selects her routes
    float SpeedChar = 0.1f;  // seconds per step
    bool won = false;
    Ref<ItemClick> goal;  // where she works on arrival
    Tween step;
    TaskHandle bored;
};
