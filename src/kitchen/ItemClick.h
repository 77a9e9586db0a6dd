// A place in the kitchen that can be tapped: a station, a tray, the bin or a guest's place. A tap queues a walk
// for the chef. The scene file says what she does there and with which dishes. A double tap throws away burnt food
// and, under some conditions, the dish on a board.
#pragma once
#include <array>
#include <span>
#include <string_view>
#include <vector>

#include "kitchen/Hands.h"
#include "kitchen/Places.h"
#include "platform/widgets/TouchTarget.h"

class ClockManage;
class DishView;
class DrinkMachine;
class Station;

// What the chef does at a place.
enum class PlaceAction {
    Nothing,
    Serve,     // serves the guest
    StartPan,  // puts food into the first free pan
    Take,      // takes food according to the recipes or, if there are none, the dish that lies here
    Add,       // adds an ingredient, according to the recipes, to a dish in her hands or on a board
    Drink,     // takes a full cup from the machine
    Tray,      // puts a dish down or picks it up
    Trash,     // throws away a dish from her hands
    Bake,      // puts the dish on this board into the first free pan
};
std::span<const std::string_view> NamesOf(PlaceAction);

class ItemClick : public TouchTarget {
  public:
    TypeMovePos TypePos = TypeMovePos::NONE;  // the name of this place, see Places.h
    int index = 0;  // number of the spot where the chef stands to work here, see Routes.h
    PlaceAction action = PlaceAction::Nothing;
    // Each recipe is {dish before, dish after}. If the first is 0, the new dish needs an empty hand or board.
    // Fallback recipes apply only if no dish in the chef's hands fits a normal one. OnCreate appends them to the
    // normal ones.
    std::vector<std::array<int, 2>> recipes, fallbackRecipes;
    size_t normalRecipeCount = 0;  // the number of `recipes` before the fallback recipes
    int sound = -1;       // slot in SoundGamePlay1 for when the chef works here; -1: only the usual sounds
    int clickSound = -1;  // slot of the sound for a tap; -1: the plain click, -2: none

    std::vector<Ref<ItemClick>> pans;    // the pans that are filled from here, in this order
    int dishForPans = 0;                 // the dish that goes into them; 0: their recipes say what they make
    std::vector<Ref<ItemClick>> boards;  // boards or cones; the first that fits a recipe is used
    Ref<ItemClick> otherHalf;            // the other half of this grill; only one can be in use at a time
    Ref<ClockManage> _clock;             // the clock over this pan or machine
    Ref<Station> station;
    Ref<DrinkMachine> machine;

    // The dish here; below 0: half made; 0: none. Stays 0 in pans whose recipes say what they make (dishForPans).
    int idFood = 0;
    Ref<DishView> trayDish;  // if set, draws `idFood`
    Ref<Node> tooltip;       // says why this place can't be used

    bool IsOpen() const;         // its station is unlocked
    bool IsFree() const;         // this is an unlocked pan, and neither it nor its other half is in use
    bool IsBurnt() const;        // the food in this pan is burnt
    ItemClick* FreePan() const;  // the first free one of `pans`, or null
    ItemClick* BurntPan() const;
    // Taps here do nothing, except while the station is locked: then a tap shows what unlocks it.
    bool IsInert() const { return action == PlaceAction::Nothing && !machine; }
    // The chef takes the dish that lies here as it is, without a recipe.
    bool IsContainer() const { return action == PlaceAction::Take && recipes.empty(); }
    void SetDish(int dish);

    void StartMoveCharacter();  // handles a tap: usually sends the chef here
    virtual void ShowTapFeedback();
    void Clear();          // removes the food that is here
    bool IsEmpty() const;  // this is a pan or a board, and nothing is on it
    void Refuse();         // shakes with a thud: the chef can't do here what she came for
    void ThrowAway();      // throws away burnt food or the food on a board, which costs coins
    void ExplainBurnt();   // shows a tooltip: how to throw burnt food away, or that this level forbids it

    // Only for a guest's place: the guest takes the ordered dishes out of the chef's hands. Returns the hand that
    // held each dish when it was taken: 0 left, 1 right.
    virtual std::vector<int> Serve(Hands&) { return {}; }
    virtual bool Wants(const Hands&) const { return false; }  // a guest here has ordered one of these dishes

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnTapped(const Pointer& pointer) override;
    bool HitTest(Vec2 canvasPosition) const override;

  private:
    bool IsDoubleTap(double now) const;

    double lastTapTime = -10;   // real time of the last tap, unless it was the second of a double tap
    double quickTapsBegan = 0;  // real time of the first of the latest quick taps
    Ref<Node> tapMark;          // shows that the chef will come
};

// Takes 3 coins off the earnings of the level, and breaks the rule against waste if the level has it.
void PayForWaste();
