// A simulated player who plays whole shifts by tapping. They keep the pans busy, prefer the guest who would leave
// first, and put food that nobody has ordered on a tray or into the bin. The recipes are read from the scene, so
// this works in every restaurant.
#pragma once
#include <chrono>
#include <functional>
#include <set>
#include <utility>
#include <vector>

#include "level/GuestPlace.h"
#include "support/Playthrough.h"

class KitchenBot {
  public:
    using Seconds = std::chrono::duration<double>;

    // After a tap, the bot waits for `delay` and until the chef has arrived. If there is nothing to tap, it looks
    // again after `delay`. If `delay` is a function, it is called for each wait.
    explicit KitchenBot(Playthrough& playthrough, Seconds delay = 0.35s)
        : KitchenBot(playthrough, [=] { return delay; }) {}
    KitchenBot(Playthrough& playthrough, std::function<Seconds()> delay)
        : play(playthrough), nextDelay(std::move(delay)) {}

    // Whether the bot starts dishes for several guests at once. For a slow player, these would burn, and the first guest
    // would leave.
    bool cooksAhead = true;

    // Returns false if `isOver` hasn't become true within this time.
    bool PlayUntil(const std::function<bool()>& isOver, Seconds timeout);

  private:
    void ReadKitchen();
    ItemClick* NextTap();
    // The tasks that NextTap tries, in this order. Each returns the place to tap, or null.
    ItemClick* ClearBurntPan();
    ItemClick* TakeFoodBeforeItBurns();
    ItemClick* FillPan();
    ItemClick* AssembleDish();
    ItemClick* ServeWholeOrder();
    ItemClick* FetchDish();
    ItemClick* ServePartOfOrder();
    ItemClick* PutAwaySurplusFood();

    // Both return the next place to tap, or null: the first to make this dish on a board, the second to get it into
    // the chef's hands. `depth` counts the recipes followed so far.
    ItemClick* NextPlaceToAssemble(int dish, int depth = 0);
    ItemClick* NextPlaceToFetch(int dish, int depth = 0);
    bool IsWanted(int food) const;  // by a waiting guest, as it is or as part of a dish
    bool IsMadeOf(int dish, int food, int depth = 0) const;

    Playthrough& play;
    std::function<Seconds()> nextDelay;

    // The state of the kitchen before a tap.
    std::vector<CustomerObject*> guests;  // waiting for food, in the order in which they would leave
    std::vector<ItemClick*> places;       // only unlocked ones
    std::multiset<int> unclaimedDishes;   // dishes in the chef's hands that no task has set aside for a guest
};
