// Fills a row of cups, one after the other: as many as its upgrade level. The chef takes full ones.
#pragma once
#include <vector>

#include "platform/scene/Component.h"

class ClockManage;
class Skeleton;

class DrinkMachine : public Component {
  public:
    std::vector<Ref<Node>> cups;
    std::string drink;     // pictures of the cups: "donut/stations/cup"
    int product = 0;       // the machine, whose level counts its cups
    int drinkProduct = 0;  // what is in them

    int CupCount() const;
    void PourNext();        // nothing while it pours or all are full
    Node* FullCup() const;  // the first one
    bool TakeCup();         // false: none is full

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    void Show(size_t cup, const char* state);
    std::vector<bool> full;
    int pouring = -1;
    Ref<ClockManage> clock;
};
