// The chef. She follows taps in order: walks to each place, from node to node of the grid, and works there. A tap
// never interrupts a walk.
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

// A tap that sends the chef to a place.
struct WalkRequest {
    int chefSpot;  // number of the spot where she stands to work, see kitchen/Routes.h
    Ref<ItemClick> place;
    double notBefore = 0;  // game time before which she doesn't set out
};

class CharacterObject : public MonoSingleton<CharacterObject> {
  public:
    void SendChef(WalkRequest to);        // once she has followed all earlier taps
    std::deque<WalkRequest> ListTypePos;  // the taps to follow; the first one stays until she is done with it
    void ForgetBin();  // she follows earlier taps on the bin, but throws nothing away there
    void OnPauseAnimation();
    void UnPauseAnimation();
    void SetAnimRun();  // the speed booster makes her faster
    void CharHappy();   // cheers because the level is won

    Hands hands;
    void ShowHands();                           // updates the dishes that are drawn in her hands
    bool CanUse(const ItemClick& place) const;  // her work there would have an effect now
    struct RecipeResult {
        int hand = -1;  // -1: she can't use any recipe now
        int dish = 0;   // the dish in that hand afterwards
    };
    // The recipe that she would use at this place: one for a dish that she holds, or else one for an empty hand.
    RecipeResult FindRecipe(const ItemClick& place) const;
    void CheckFullHand();  // if both hands are full, shows a sign that says so

    bool IsMoving = false;

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;

  private:
    void MoveDishes();  // keeps them in her hands or on their way there
    void MoveCharacter(const WalkRequest& to);
    void ActionMove();  // starts the next step of the route or, at its end, arrives
    void StartStep();   // walks to `gridNode`; also continues a step after a pause
    void Arrive();
    void StateCharDone();  // ends this tap and follows the next one
    void PlayIdleClip();   // plays the idle clip for the number of dishes in her hands
    Task GetBored();       // plays an animation after a while without taps, if her hands are empty

    // Work.cpp defines CanUse(), FindRecipe() and the functions from here to ApplyRecipe().
    void Work(ItemClick& place);   // calls one of the functions below, depending on the place's PlaceAction
    void Serve(ItemClick& place);  // the guest takes the ordered dishes out of her hands
    void StartPan(ItemClick& place);
    void Take(ItemClick& place);
    void AddIngredient(ItemClick& place);
    void TakeDrink(ItemClick& place);
    void UseTray(ItemClick& place);
    void Trash(ItemClick& bin);
    void Reach(const ItemClick& place);        // animation and sound of reaching for something
    void TurnTo(const ItemClick& place);       // if it is beside her, and she isn't carrying anything
    bool ApplyRecipe(const ItemClick& place);  // false if she can't use any

    Ref<Skeleton> body;
    std::array<Ref<DishView>, 2> dishes;  // draw the dishes in `hands`
    struct IncomingDish {                 // a dish that flies in an arc to her hand
        Vec2 from;                        // on the canvas
        float remainingFraction;          // of the path: 1 at the start, 0 in her hand
        float arcHeight = 40;
    };
    std::array<IncomingDish, 2> incomingDishes{};
    float remainingSwing = 0;  // of the dishes to her other side: 1 when she has just turned round, 0 in her hands
    Ref<Node> fullHandsSign;
    std::vector<int> path;
    size_t stepsTaken = 0;   // of `path`, including the current one
    int gridNode = 0;        // where she is, or where her current step ends
    int IndexPos = 0;        // the zone where her route starts, see kitchen/Routes.h
    float SpeedChar = 0.1f;  // seconds per step: a higher value is slower
    bool hasWon = false;
    Ref<ItemClick> destination;  // where she works when she arrives
    Vec2 takenFrom;              // where the food was that she takes there, on the canvas
    Tween step;                  // the current step, or the wait before the first one
    TaskHandle boredom;          // the running GetBored()
};
