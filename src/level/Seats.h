// Where the guests of each restaurant sit and stand, and which place a guest takes at the entrance.
#pragma once
#include <functional>
#include <vector>

#include "kitchen/Routes.h"

struct Seat {
    int restaurant;
    Target kind;  // GOTOBAR or TAKEACHAIR
    int place;    // in GameManage.LstItemClick
    int route;    // from the entrance
    int line;     // IndexLine: the way out, and where dishes, coins and likes fly from
    int chef;     // the chef's route to it
    bool looksLeft = false;
    int partner = -1;  // the place across a table for two; only the companion sits there
    int door = 0;      // entrance node this seat belongs to, 0 any
};

struct GuestWish {
    int restaurant;
    int kind;      // IDPos: 0 any place, 1 bar, 2 table, 3 table for two
    int entrance;  // node of the door
};

// None: turned away. `taken` tells which places are held, `chance` picks among two of a kind.
const Seat* ChooseSeat(const GuestWish& wish, const std::function<bool(int place)>& taken,
                       const std::function<int(int beyond)>& chance);
bool HasRoom(const GuestWish& wish, const std::function<bool(int place)>& taken);  // of the kind he wishes
const Seat* FindSeat(int restaurant, Target kind, int route);
const Seat* SeatAcross(const Seat& first);  // of a table for two

// The way in and out.
struct Door {
    int restaurant;
    int firstNode, firstRoute;  // of the first guest of a level, who begins nearer
    int node, route;            // of all others
    int entrance;               // where a seat is chosen
    int turnedAway;             // exit route of those who find no place
    int outsideFrom;            // nodes from here on lie in the street, behind the windows
    float fallsBack = 0.12f;    // how much smaller the far end of the street makes a guest
    // Where the first guest's node lies in plain sight he sets off at this x, out of sight, or at the edge if that is
    // nearer, and hurries: it takes him no longer. 0: at his node.
    float firstFrom = 0;
};
const Door& DoorOf(int restaurant);
// For the next guest: one restaurant has a side door, which leads to its tables while the counter is full.
const Door& ChooseDoor(int restaurant, const std::function<bool(int place)>& taken);
