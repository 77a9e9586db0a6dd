// Fills a row of cups, bowls or portions, as many as its upgrade level. The chef takes the full ones.
#pragma once
#include <span>
#include <vector>

#include "platform/scene/Component.h"

class ClockManage;
class Jug;
class Station;

enum class Fills { OneByOne, Each, Batch };  // one cup after another; each cup by its own clock; all at once
std::span<const std::string_view> NamesOf(Fills);

class DrinkMachine : public Component {
  public:
    std::vector<Ref<Node>> cups;
    std::vector<std::vector<Vec2>> spots;  // positions for each number of cups; empty: as in the scene
    int least = 1;                         // minimum number of cups at any level
    std::vector<float> sizes;              // scale for each number of cups; empty: as in the scene
    Fills fills = Fills::OneByOne;
    int product = 0;       // the machine's item, whose level sets the number of cups; 0: the station's item
    int drinkProduct = 0;  // the item in the cups
    int gives = 0;  // the dish it puts into full cups, if the cups are ItemClicks of their own; 0: none

    // Pictures. With `drink` each cup has its own: "donut/stations/cup" stands for cup-empty, cup-filling and
    // cup-full; a loaf that shows only when it is done has just the name. With `counted` one picture shows how many
    // are full: "burger/stations/fries-tray", drawn by `counter`.
    std::string drink, counted;
    Ref<Node> counter;
    Ref<Jug> jug;  // pours the drink, if it doesn't come from a tap

    int CupCount() const;
    void Open();            // call it when the kitchen opens or the machine is unveiled
    void PourNext();        // starts to fill every empty cup whose turn it is
    Node* FullCup() const;  // null if none is full
    bool TakeCup();         // false if none is full
    void Emptied(const Node& cup);

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    enum class Cup { Empty, Filling, Full };
    ClockManage* ClockOf(size_t cup) const;
    void Filled(ClockManage& clock);
    void SetCupState(size_t cup, Cup next);
    Node* CupIn(Cup state) const;
    std::vector<Cup> states;
    std::vector<Vec2> upright;  // scale of each cup at rest
    std::vector<Ref<ClockManage>> clocks;
    Ref<Station> station;
};
