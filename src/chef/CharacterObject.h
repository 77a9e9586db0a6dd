// The chef: follows the taps one after the other, walks from node to node and does what is to be done there. A tap never
// interrupts a walk. Where she stands tells which of her routes lead on (IndexPos). She knows the kitchen and nobody else:
// who is served takes the dishes out of her hands.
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

// One tap that she has still to follow.
struct WalkRequest {
    int route;  // which of hers leads there
    Ref<ItemClick> place;
    double notBefore = 0;  // game time
};

class CharacterObject : public MonoSingleton<CharacterObject> {
  public:
    void SendChef(WalkRequest to);        // the one way in for taps of all kinds
    std::deque<WalkRequest> ListTypePos;  // she follows the first until it is done
    void OnPauseAnimation();
    void UnPauseAnimation();
    void SetAnimRun();  // the speed booster works
    void CharHappy();   // she has won

    Hands hands;
    void ShowHands();
    bool Can(const ItemClick& place) const;  // a tap there does something now
    struct Change {
        int hand = -1;  // none fits
        int dish = 0;   // that is in it then
    };
    Change WouldMake(const ItemClick& place) const;  // by its `makes`: what she holds before an empty hand
    void CheckFullHand();                            // both are full: she says so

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

    // What she does at a place.
    void Work(ItemClick& place);
    void Serve(ItemClick& place);
    void StartPan(ItemClick& box);
    void Take(ItemClick& place);
    void Add(ItemClick& place);
    void TakeDrink(ItemClick& place);
    void UseTray(ItemClick& place);
    void Trash(ItemClick& bin);
    void Reach(const ItemClick& place);    // moves and sounds like it
    bool Combine(const ItemClick& place);  // false: no hand fits

    Ref<Skeleton> body;
    std::array<Ref<DishView>, 2> dishes;
    struct Coming {  // in a bow from where she took it
        Vec2 from;   // on the canvas
        float left;  // of the way: 1 there, 0 in her hand
    };
    std::array<Coming, 2> comes{};
    Ref<Node> fullHands;
    std::vector<int> way;
    size_t steps = 0;
    int at = 0;              // node of the grid
    int IndexPos = 0;        // which set of routes begins here
    float SpeedChar = 0.1f;  // seconds a step
    bool won = false;
    Ref<ItemClick> goal;  // where she works when she has arrived
    Tween step;
    TaskHandle bored;
};
