// Where guests sit and stand in each restaurant, which place a new guest takes, and the doors.
#pragma once
#include <functional>
#include <vector>

#include "kitchen/Routes.h"

struct Seat {
    int restaurant;
    Target kind;    // GOTOBAR or TAKEACHAIR
    int place;      // index in GameManage::LstItemClick
    int route;      // the guests' route from the entrance
    int exitRoute;  // the guests' route out; also identifies the place in events
    int chefRoute;
    bool looksLeft = false;
    int partner = -1;  // only for the companion of the guest at that place; -1: for any guest
    int entrance = 0;  // only for guests who come in at this node; 0: for any guest
};

struct SeatRequest {
    int restaurant;
    int kind;      // IDPos: 0 any place, 1 bar, 2 table, 3 table for two
    int entrance;  // the node where the guest comes in
};

// Returns null if the guest is turned away. `randomIndex` picks one of `count` seats that fit equally well.
const Seat* ChooseSeat(const SeatRequest& request, const std::function<bool(int place)>& isTaken,
                       const std::function<int(int count)>& randomIndex);
// Whether a place of the wanted kind is free.
bool HasRoom(const SeatRequest& request, const std::function<bool(int place)>& isTaken);
const Seat* FindSeat(int restaurant, Target kind, int route);
const Seat* SeatAcross(const Seat& first);  // the companion's seat at a table for two

struct Door {
    int restaurant;
    int firstNode, firstRoute;   // for the first guest of a level, who starts nearer
    int node, route;             // for all other guests
    int entrance;                // the node where guests choose a seat
    int turnedAwayRoute;         // the way out for guests who find no place
    int firstStreetNode;         // this node and all higher ones are in the street, behind the windows
    float streetShrink = 0.12f;  // how much smaller guests are at the far end of the street
    // If `firstNode` is visible, the first guest starts at this x instead, or at the edge of the screen if that is
    // nearer, and hurries to arrive at the same time. 0: starts at `firstNode`.
    float firstStartX = 0;
};
const Door& DoorOf(int restaurant);
// The door for the next guest. One restaurant has a side door to its tables, used while the counter is full.
const Door& ChooseDoor(int restaurant, const std::function<bool(int place)>& isTaken);
