// Where the guests of each restaurant sit and stand, and which place a guest takes when he comes in.
#pragma once
#include <functional>
#include <vector>

#include "kitchen/Routes.h"

struct Seat {
    int restaurant;
    Target kind;  // GOTOBAR or TAKEACHAIR
    int place;    // index in GameManage::LstItemClick
    int route;    // the route from the entrance
    int line;     // IndexLine: the route out, and where dishes, coins and likes fly from
    int chef;     // the chef's route to it
    bool looksLeft = false;
    int partner = -1;  // only for the companion of the guest at that place; -1: for any guest
    int door = 0;      // entrance node this seat belongs to; 0: any
};

struct GuestWish {
    int restaurant;
    int kind;      // IDPos: 0 any place, 1 bar, 2 table, 3 table for two
    int entrance;  // node of the door
};

// Null: the guest is turned away. `taken` tells whether a place is taken, `brokenTextKey` picks one of several that fit.
const Seat* ChooseSeat(const GuestWish& wish, const std::function<bool(int place)>& taken,
                       const std::function<int(int count)>& chance);
// Whether a place of the wanted kind is free.
bool HasRoom(const GuestWish& wish, const std::function<bool(int place)>& taken);
const Seat* FindSeat(int restaurant, Target kind, int route);
const Seat* SeatAcross(const Seat& first);  // the companion's seat at a table for two

// A way into and out of a restaurant.
struct Door {
    int restaurant;
    int firstNode, firstRoute;  // for the first guest of a level, who starts nearer
    int node, route;            // for all others
    int entrance;               // the node where guests choose a seat
    int turnedAway;             // exit route of guests who find no place
    int outsideFrom;            // nodes from this one on are in the street, behind the windows
    float fallsBack = 0.12f;    // how much smaller guests are at the far end of the street
    // If the first guest's node is in plain sight, he starts out of sight at this x, or at the screen edge if that
    // is nearer, and hurries so as to arrive no later. 0: he starts at his node.
    float firstFrom = 0;
};
const Door& DoorOf(int restaurant);
// The door for the next guest. One restaurant has a side door to its tables, used while the counter is full.
const Door& ChooseDoor(int restaurant, const std::function<bool(int place)>& taken);
