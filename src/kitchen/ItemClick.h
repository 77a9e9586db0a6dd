// A place of the kitchen that can be tapped: a station, a tray, the bin, and where a guest is served. A tap queues a walk
// for the chef; what she does there stands in the scene file: which verb, with which dishes. So a new kitchen needs a new
// scene and no new code. Burnt food and what lies on a board are thrown away by tapping them twice.
#pragma once
#include <array>
#include <vector>

#include "kitchen/Hands.h"
#include "kitchen/Places.h"
#include "platform/widgets/Touch.h"

class ClockManage;
class DishView;
class DrinkMachine;
class Station;

enum class Verb {
    Nothing,
    Serve,     // the guest of this place
    StartPan,  // put food into the first free one of `pans`
    Take,      // what is cooked or never runs out, by `makes`; without them: what was put here
    Add,       // by `makes`, to a dish in her hands or to what lies on one of `onto`
    Drink,     // a full cup of the machine
    Tray,      // put a dish down or take it up
    Trash,
    Bake,  // what lies here, in the first free one of `pans`
};
std::span<const std::string_view> NamesOf(Verb);

class ItemClick : public Touch {
  public:
    TypeMovePos TypePos = TypeMovePos::NONE;
    int index = 0;  // the chef's route to it
    Verb does = Verb::Nothing;
    // {dish before, dish after}; before 0: into an empty hand. Those of `otherwise` count only if she holds nothing that
    // the others fit; they stand behind the `preferred` ones.
    std::vector<std::array<int, 2>> makes, otherwise;
    size_t preferred = 0;
    int sound = -1;       // SoundGamePlay1, when it is done
    int clickSound = -1;  // SoundGamePlay1, when it is tapped; -1: the plain click, -2: none

    std::vector<Ref<ItemClick>> pans;  // that this box fills, in order
    int puts = 0;                      // what then lies there; 0: the pan knows by its `makes`
    std::vector<Ref<ItemClick>> onto;  // boards: the first where `makes` fits
    Ref<ItemClick> otherHalf;          // of a grill: only one half is in use at a time
    Ref<ClockManage> _clock;
    Ref<Station> station;
    Ref<DrinkMachine> machine;

    int idFood = 0;  // the dish on a tray, on a board, in a pan; 0: none, or the pan knows
    Ref<DishView> trayDish;
    Ref<Node> note;  // why nothing can be done here

    bool IsOpen() const;         // what stands here is in play
    bool IsFree() const;         // a pan, for new food
    bool IsBurnt() const;        // what cooked here
    ItemClick* FreePan() const;  // the first of `pans` that is; none: all are in use
    ItemClick* BurntPan() const;
    bool IsLid() const { return does == Verb::Nothing && !machine; }  // in nobody's way once it is open
    bool Holds() const { return does == Verb::Take && makes.empty(); }
    void Lay(int dish);

    void StartMoveCharacter();  // the tap
    virtual void Answer();      // it shows that it was tapped
    void Empty();
    bool IsEmpty() const;  // a pan or a board with nothing in it
    void Refuse();         // what the chef came for cannot be done now: it shakes, with a thud
    void ThrowAway();      // what is burnt, or lies on a board
    void Explain();

    // Where somebody is served: he takes what he waits for. Tells the hands it was in, one after the other.
    virtual std::vector<int> Serve(Hands&) { return {}; }
    virtual bool Wants(const Hands&) const { return false; }

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnClicked(const Pointer& pointer) override;
    bool Hit(Vec2 placeOnCanvas) const override;

  private:
    double firstTap = -10;
    Ref<Node> noted;  // the mark that she will come
};

void PayForWaste();  // 3 coins, and the rule against throwing away is broken
