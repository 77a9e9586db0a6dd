// A player who plays whole shifts by tapping: keeps the pans working, serves the guest with the least patience first and
// saves on a tray what nobody waits for. Reads from the scene which station makes what, so it can cook in every
// restaurant. `thinks` is the time from one tap to the next, if the chef is not on her way for longer; asked before each
// one if it is a function.
#pragma once
#include <set>

#include "level/GuestPlace.h"
#include "support/Playthrough.h"

class Cook {
  public:
    using Seconds = std::chrono::duration<double>;

    explicit Cook(Playthrough& with, Seconds thinks = 0.35s) : Cook(with, [=] { return thinks; }) {}
    Cook(Playthrough& with, std::function<Seconds()> thinks) : play(with), pause(std::move(thinks)) {}

    bool PlayUntil(const std::function<bool()>& over, std::chrono::duration<double> most);

  private:
    void LookAround();
    ItemClick* NextTap();
    // What she does, in this order. None: nothing of the kind is to be done.
    ItemClick* ClearBurnt();
    ItemClick* SaveFood();
    ItemClick* FillPan();
    ItemClick* Build();
    ItemClick* TowardsBoard(int dish, int depth = 0);
    ItemClick* ServeAll();
    ItemClick* Fetch();
    ItemClick* ServeSome();
    ItemClick* PutAway();

    ItemClick* TowardsDish(int dish, int depth = 0);  // what brings her a step nearer to it
    bool IsWanted(int food) const;                    // by somebody who waits, as it is or with more on it
    bool IsMadeOf(int dish, int food, int depth = 0) const;

    Playthrough& play;
    std::function<Seconds()> pause;

    // What she sees before a tap.
    std::vector<CustomerObject*> guests;  // who wait, the least patient first
    std::vector<ItemClick*> places;       // that are open
    std::multiset<int> spare;             // what she carries and nobody has claimed yet
};
