// A machine that fills a row of cups, bowls or plates by itself, all called cups here. Their number is the
// machine's upgrade level, but at least `minCups`.
#pragma once
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "platform/scene/Component.h"

class ClockManage;
class Jug;
class Station;

enum class FillMode {
    OneByOne,  // one clock, for one cup at a time
    Each,      // each cup has a clock of its own
    Batch      // one clock for all cups that are filled together
};
std::span<const std::string_view> NamesOf(FillMode);  // the names in scene files

class DrinkMachine : public Component {
  public:
    std::vector<Ref<Node>> cups;
    // The first entry of both lists applies while there is one cup, the second while there are two, and so on.
    // Without an entry, the cups stay as in the scene.
    std::vector<std::vector<Vec2>> cupPositions;
    std::vector<float> cupScales;
    int minCups = 1;
    FillMode fillMode = FillMode::OneByOne;
    // Items are what the player upgrades, see state/Items.h.
    int item = 0;       // the machine's item, whose level sets the number of cups; 0: the station's item
    int drinkItem = 0;  // the item in the cups, whose level chooses their pictures
    int dishInCup = 0;  // the dish in a full cup, if each cup is a place to tap; 0: the player taps the machine

    // "donut/stations/cup" stands for the pictures cup-empty, cup-filling and cup-full. If there is only a picture
    // named cup, it shows a full cup, and other cups are invisible.
    std::string cupPicture;
    Ref<Node> tray;           // shows how many cups are full
    std::string trayPicture;  // "burger/stations/fries-tray" stands for fries-tray-0, fries-tray-1 ...
    Ref<Jug> jug;             // pours the drink; null: the machine does it

    int CupCount() const;
    void StartFilling();    // call it when the kitchen opens or the machine is revealed
    void FillNext();        // starts to fill the next empty cup or, depending on the fill mode, all of them
    Node* FullCup() const;  // null if none is full
    // The centre of its picture, on the canvas. Empty if no cup is full, or if the tray shows the cups.
    std::optional<Vec2> FullCupCentre() const;
    bool TakeCup();                   // empties a full cup, which is then filled again; false: none is full
    void RefillCup(const Node& cup);  // empties this cup, which is then filled again

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    enum class CupState { Empty, Filling, Full };
    ClockManage* ClockOf(size_t cup) const;
    void FinishFilling(const ClockManage& clock);
    void SetCupState(size_t cup, CupState next);
    Node* FindCup(CupState state) const;
    std::vector<CupState> states;
    std::vector<Vec2> restScales;  // of each cup, between animations
    std::vector<Ref<ClockManage>> clocks;
    Ref<Station> station;
};
