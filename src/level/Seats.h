// Where guests sit and stand in each restaurant, which place a new guest takes, and the doors.
#pragma once
#include <functional>

#include "kitchen/Routes.h"

struct Seat {
    int restaurant;
    Target kind;    // GOTOBAR (at the bar) or TAKEACHAIR (at a table)
    int place;      // index in GameManage::LstItemClick
    int route;      // the guests' route from the entrance, see CustomerRoute
    int exitRoute;  // the guests' route out; also the `detail` of LevelEvent::GuestAtBar and GuestAtTable
    int chefSpot;   // the spot where the chef serves this place, see ChefRoute
    bool looksLeft = false;
    int companionOf = -1;  // if set, this seat is only for the companion of the guest at that place
    int entrance = 0;      // if set, only guests whose Door::entrance is this node can reach it
};

struct SeatRequest {
    int restaurant;
    int preference;  // a PlacePreference
    int entrance;    // as Door::entrance, of the door that the guest comes through
};

// Returns null if no place that the guest can reach is free. `randomIndex` picks one of `count` seats that fit
// equally well.
const Seat* ChooseSeat(const SeatRequest& request, const std::function<bool(int place)>& isTaken,
                       const std::function<int(int count)>& randomIndex);
// False if all places of the wanted kind are taken, so that the guest should come later. Always true for guests
// without a preference: they come in and are turned away if there is no place.
bool HasRoom(const SeatRequest& request, const std::function<bool(int place)>& isTaken);
const Seat* FindSeat(int restaurant, Target kind, int route);
const Seat* SeatAcross(const Seat& first);  // the companion's seat at a table for two

struct Door {
    int restaurant;
    // Guests appear one column to the left of a node of the walking grid, and take a route to the entrance.
    int firstGuestNode, firstGuestRoute;  // for a level's first guest, who may start nearer
    int node, route;                      // for all other guests
    int entrance;                         // the node where guests choose a seat
    int turnedAwayRoute;
    int firstStreetNode;         // guests at nodes from this number on are drawn behind the windows
    float streetShrink = 0.12f;  // subtracted from the scale of guests at the far end of the street
    // The x where the first guest starts; 0: at `firstGuestNode`. It is set for doors where the player would see the
    // guest appear at that node. If the screen ends before this x, the guest starts just beyond its edge. The way is
    // longer than from the node, but the guest hurries and arrives at the same time.
    float firstGuestStartX = 0;
};
const Door& DoorOf(int restaurant);
// The door for the next guest. One restaurant has a side door to its tables, used while the bar is full.
const Door& ChooseDoor(int restaurant, const std::function<bool(int place)>& isTaken);
