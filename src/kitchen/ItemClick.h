// A place in the kitchen that can be tapped: a station, a tray, the bin or a guest's place. A tap queues a walk for
// the chef. The scene file says what she does there, as a verb and the dishes it applies to, so a new kitchen needs
// a new scene but no new code. A double tap throws away burnt food or what lies on a board.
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
    Take,      // take food that is cooked or never runs out, by `makes`; without `makes`: what was put here
    Add,       // add to a dish in her hands or on one of `onto`, by `makes`
    Drink,     // take a full cup from the machine
    Tray,      // put a dish down or pick it up
    Trash,
    Bake,  // put what lies here into the first free one of `pans`
};
std::span<const std::string_view> NamesOf(Verb);

class ItemClick : public TouchTarget {
  public:
    TypeMovePos TypePos = TypeMovePos::NONE;
    int index = 0;  // the chef's route to this place
    Verb does = Verb::Nothing;
    // Recipes: {dish before, dish after}; if the first is 0, the new dish goes into an empty hand. Those of
    // `otherwise` apply only if the chef holds nothing that fits one of the others. They are appended to `makes`,
    // behind the first `preferred` ones.
    std::vector<std::array<int, 2>> makes, otherwise;
    size_t preferred = 0;
    int sound = -1;       // slot in SoundGamePlay1, played when the chef uses this place
    int clickSound = -1;  // the same for the tap; -1: the plain click, -2: none

    std::vector<Ref<ItemClick>> pans;  // the pans this box fills, in this order
    int puts = 0;                      // the dish it puts into them; 0: the pan knows it from its `makes`
    std::vector<Ref<ItemClick>> onto;  // boards: uses the first one that fits `makes`
    Ref<ItemClick> otherHalf;          // the other half of a grill: only one can be in use
    Ref<ClockManage> _clock;
    Ref<Station> station;
    Ref<DrinkMachine> machine;

    int idFood = 0;  // the dish on a tray, on a board or in a pan; 0: none, or the pan knows it from its `makes`
    Ref<DishView> trayDish;
    Ref<Node> tooltip;  // says why this place is blocked

    bool IsOpen() const;         // the station here is unlocked
    bool IsFree() const;         // a pan that can take new food
    bool IsBurnt() const;        // the food in this pan
    ItemClick* FreePan() const;  // the first free one of `pans`; null: all are in use
    ItemClick* BurntPan() const;
    bool IsLid() const { return does == Verb::Nothing && !machine; }  // ignores taps once it is open
    bool IsStorage() const { return does == Verb::Take && makes.empty(); }
    void SetDish(int dish);

    void StartMoveCharacter();  // handles a tap
    virtual void ShowTapped();  // shows that it was tapped
    void Clear();
    bool IsEmpty() const;  // a pan or a board with nothing in it
    void Refuse();         // shakes with a thud: the chef can't do here what she came for
    void ThrowAway();      // burnt food, or what lies on a board
    void Explain();

    // At a guest's place: the guest takes every dish he is waiting for. Returns the hands they were in, in order.
    virtual std::vector<int> Serve(Hands&) { return {}; }
    virtual bool Wants(const Hands&) const { return false; }

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnClicked(const Pointer& pointer) override;
    bool Hit(Vec2 canvasPosition) const override;

  private:
    double firstTap = -10;
    Ref<Node> noted;  // the mark that the chef will come
};

void PayForWaste();  // costs 3 coins and breaks the rule against waste
