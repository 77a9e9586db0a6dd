// The chef: follows the taps one after the other, walks from node to node and does what is to be done there. A tap never
// interrupts a walk. Where she stands tells which of her routes lead on (IndexPos).
#pragma once
#include <array>
#include <vector>

#include "chef/Hands.h"
#include "level/Places.h"
#include "platform/motion/Tween.h"
#include "platform/scene/Component.h"
#include "state/Singleton.h"

class CustomerObject;
class DishView;
class ItemClick;
class Skeleton;

class CharacterObject : public MonoSingleton<CharacterObject> {
  public:
    void MoveCharacter(WalkRequest to);
    void OnPauseAnimation();
    void UnPauseAnimation();
    void SetAnimRun();  // the speed booster works
    void CharHappy();   // she has won

    Hands hands;
    void ShowHands();
    void CheckFullHand();  // both are full: she says so

    bool IsMoving = false;

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;

  private:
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
    bool Combine(const ItemClick& place);  // by its `makes`: left hand first

    Ref<Skeleton> body;
    std::array<Ref<DishView>, 2> dishes;
    Ref<Node> fullHands;
    std::vector<int> way;
    size_t steps = 0;
    int at = 0;              // node of the grid
    int IndexPos = 0;        // which set of routes begins here
    float SpeedChar = 0.1f;  // seconds a step
    bool won = false;
    WalkRequest request{};
    Tween step;
    TaskHandle bored;
};
