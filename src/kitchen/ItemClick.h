// A place of the kitchen that can be tapped: a station, a tray, the bin, and where a guest is served. A tap queues a walk
// for the chef; what she does there stands in the scene file: which verb, with which dishes. So a new kitchen needs a new
// scene and no new code. Burnt food is thrown away by tapping its pan twice.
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
    Take,      // what the clock has cooked, or what never runs out
    Add,       // to a dish in her hands, by `makes`
    Drink,     // a full cup of the machine
    Tray,      // put a dish down or take it up
    Trash,
};
std::span<const std::string_view> NamesOf(Verb);

class ItemClick : public Touch {
  public:
    TypeMovePos TypePos = TypeMovePos::NONE;
    int index = 0;  // the chef's route to it
    Verb does = Verb::Nothing;
    std::vector<std::array<int, 2>> makes;  // {dish before, dish after}; before 0: into an empty hand
    int sound = -1;                         // SoundGamePlay1, when it is done
    int clickSound = -1;  // SoundGamePlay1, when it is tapped; -1: the plain click, -2: none

    std::vector<Ref<ItemClick>> pans;  // that this box fills, in order
    Ref<ClockManage> _clock;
    Ref<Station> station;
    Ref<DrinkMachine> machine;

    int idFood = 0;  // the dish on a tray; 0: empty
    Ref<DishView> trayDish;

    bool IsOpen() const;  // what stands here is in play

    void StartMoveCharacter();  // the tap
    void PlayClickSpineAnimation();
    void ThrowBurntAway();

    // Where somebody is served: he takes what he waits for. Tells the hands it was in, one after the other.
    virtual std::vector<int> Serve(Hands&) { return {}; }
    virtual bool Wants(const Hands&) const { return false; }

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnClicked(const Pointer& pointer) override;

  private:
    double firstTap = -10;
    Ref<Node> CheckClick;
};

void PayForWaste(ItemClick* bin);  // 3 coins, and the rule against throwing away is broken
