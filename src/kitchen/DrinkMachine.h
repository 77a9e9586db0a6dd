// Fills a row of places with drinks, bowls or portions: as many as its upgrade level. The chef takes full ones.
#pragma once
#include <span>
#include <vector>

#include "platform/scene/Component.h"

class ClockManage;
class Jug;
class Station;

enum class Fills { OneByOne, Each, Batch };  // a cup after the other; every cup by itself; all at once
std::span<const std::string_view> NamesOf(Fills);

class DrinkMachine : public Component {
  public:
    std::vector<Ref<Node>> cups;
    std::vector<std::vector<Vec2>> spots;  // where they stand at each level, if not always at the same places
    int least = 1;                         // places there are at every level
    std::vector<float> sizes;              // how large they are at each level, if not always the same
    Fills fills = Fills::OneByOne;
    int product = 0;       // the machine, whose level counts its cups; 0: that of its station
    int drinkProduct = 0;  // what is in them
    int gives = 0;         // where the cups are places of their own: what it puts there

    // Pictures: "donut/stations/cup" gives cup-empty, -filling and -full; a loaf that is seen only when it is done has its
    // name alone. Or one picture for all, by how many are full: "burger/stations/fries-tray", shown by `counter`.
    std::string drink, counted;
    Ref<Node> counter;
    Ref<Jug> jug;  // pours, where the drink doesn't come out of a tap

    int CupCount() const;
    void Open();            // the kitchen opens, or it was just unveiled
    void PourNext();        // whatever is empty and has its turn
    Node* FullCup() const;  // the first one
    bool TakeCup();         // false: none is full
    void Emptied(const Node& cup);

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    enum class Cup { Empty, Filling, Full };
    ClockManage* ClockOf(size_t cup) const;
    void Filled(ClockManage& by);
    void Become(size_t cup, Cup next);
    Node* CupIn(Cup state) const;
    std::vector<Cup> states;
    std::vector<Vec2> upright;  // the size of each cup
    std::vector<Ref<ClockManage>> clocks;
    Ref<Station> station;
};
