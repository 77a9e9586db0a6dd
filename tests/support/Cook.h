// A player who plays whole shifts by tapping: serves the guest with the least patience first, cooks ahead, keeps nothing
// burning. It reads from the scene which station makes what, so it can cook in every restaurant.
#pragma once
#include <set>

#include "kitchen/ItemClick.h"
#include "support/Playthrough.h"

class Cook {
  public:
    explicit Cook(Playthrough& with, std::chrono::duration<double> thinks = 0.35s)
        : play(with), pause(thinks) {}

    bool PlayUntil(const std::function<bool()>& over, std::chrono::duration<double> most);

  private:
    ItemClick* NextTap();
    ItemClick* TowardsDish(int dish, int depth = 0);  // what brings her a step nearer to it; none: wait
    ItemClick* StartPanFor(ItemClick& pan);

    Playthrough& play;
    std::chrono::duration<double> pause;
};
