// A place in the kitchen that can be tapped: a station, a tray, the bin or a guest's place. A tap queues a walk
// for the chef. The scene file says what she does there, as a verb and the dishes it applies to, so a new kitchen
// needs a new scene but no new code. A double tap throws away burnt food, or the food on a board.
#pragma once
#include <array>
#include <vector>

#include "kitchen/Hands.h"
#include "kitchen/Places.h"
#include "platform/widgets/TouchTarget.h"

class ClockManage;
class DishView;
class DrinkMachine;
class Station;

enum class Verb {
    Nothing,
    Serve,     // serve the guest at this place
    StartPan,  // put food into the first free one of `pans`
    Take,      // take food, as `makes` says; without `makes`: the dish that was put here
    Add,       // add an ingredient to a dish in her hands or on one of `boards`, as `makes` says
    Drink,     // take a full cup from the machine
    Tray,      // put a dish down or pick it up
    Trash,     // throw away a dish from her hands
    Bake,      // put the dish on this board into the first free one of `pans`
};
std::span<const std::string_view> NamesOf(Verb);

class ItemClick : public TouchTarget {
  public:
    TypeMovePos TypePos = TypeMovePos::NONE;
    int index = 0;  // the chef's route to this place
    Verb does = Verb::Nothing;
    // Recipes: {dish before, dish after}. If the first is 0, the new dish goes into an empty hand. Those in
    // `otherwise` apply only if no dish in the chef's hands fits `makes`. OnCreate appends them to `makes`, after
    // the first `preferredCount` recipes.
    std::vector<std::array<int, 2>> makes, otherwise;
    size_t preferredCount = 0;
    int sound = -1;       // slot in SoundGamePlay1, played when the chef uses this place
    int clickSound = -1;  // slot of the sound for a tap; -1: the plain click, -2: none

    std::vector<Ref<ItemClick>> pans;  // the pans that this box fills, in this order
    int puts = 0;                      // the dish it puts into them; 0: the only one in their `makes`
    std::vector<Ref<ItemClick>> boards;  // boards with half-made dishes; the first one that fits `makes` is used
    Ref<ItemClick> otherHalf;            // of a grill: only one half can be in use
    Ref<ClockManage> _clock;
    Ref<Station> station;
    Ref<DrinkMachine> machine;

    int idFood = 0;  // the dish on a tray, on a board or in a pan; 0: none, or a pan that makes only one
    Ref<DishView> trayDish;
    Ref<Node> tooltip;  // says why this place can't be used

    bool IsOpen() const;         // its station is unlocked
    bool IsFree() const;         // it is a pan that can take new food
    bool IsBurnt() const;        // the food in this pan is burnt
    ItemClick* FreePan() const;  // the first free one of `pans`; null: all are in use
    ItemClick* BurntPan() const;
    // Locked: a tap says what unlocks it. Unlocked: it ignores taps.
    bool IsInert() const { return does == Verb::Nothing && !machine; }
    // Holds a dish that was put here, and the chef takes it as it is.
    bool IsContainer() const { return does == Verb::Take && makes.empty(); }
    void SetDish(int dish);

    void StartMoveCharacter();  // handles a tap
    virtual void ShowTapped();
    void Clear();          // removes its food
    bool IsEmpty() const;  // a pan or a board with nothing in it
    void Refuse();         // shakes with a thud: the chef can't do here what she came for
    void ThrowAway();      // burnt food, or the food on a board
    void ExplainBurnt();   // shows a tooltip that says how to get rid of burnt food

    // At a guest's place: the guest takes the ordered dishes. Returns the hands that held them, in order.
    virtual std::vector<int> Serve(Hands&) { return {}; }
    virtual bool Wants(const Hands&) const { return false; }

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnClicked(const Pointer& pointer) override;
    bool HitTest(Vec2 canvasPosition) const override;

  private:
    double firstTapTime = -10;  // real time of a tap that a second one may follow
    Ref<Node> tapMark;          // shows that the chef will come
};

void PayForWaste();  // costs 3 coins, and breaks the rule against waste if the level has it
