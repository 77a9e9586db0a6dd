/*
 * Answers questions about seats and doors from constant tables and keeps no state of its own. What
 * is occupied comes in through isTaken, so two calls can return the same place unless the caller
 * marks it as taken in between. The entrance of the door that a guest uses belongs in the
 * SeatRequest, because ChooseSeat rejects seats that can't be reached from there. Returned
 * pointers and references lead into the tables and stay valid while the program runs.
 */
#include "level/Seats.h"

#include <algorithm>
#include <iterator>
#include <vector>

#include "state/Restaurants.h"
#include "state/SharedTypes.h"

namespace {
constexpr Target Bar = Target::GOTOBAR, Table = Target::TAKEACHAIR;

// Columns: restaurant, kind, place, route, exitRoute, chefSpot, looksLeft, companionOf, entrance (see Seats.h).
// Bar places come first, because a guest without a preference takes the first free place.
constexpr Seat Seats[]{
    {1, Bar, 0, 0, 0, 1},
    {1, Bar, 1, 1, 1, 0},
    {1, Table, 3, 0, 2, 4, true},
    {1, Table, 5, 1, 3, 3, true},

    {2, Bar, 0, 0, 0, 0},
    {2, Bar, 1, 1, 1, 0},
    {2, Table, 2, 0, 2, 2, true},
    {2, Table, 3, 1, 3, 2, true},
    {2, Table, 23, 2, 5, 2, false, 2},
    {2, Table, 24, 3, 6, 2, false, 3},

    {3, Bar, 7, 0, 0, 1},
    {3, Bar, 8, 1, 1, 1},
    {3, Table, 23, 0, 2, 2, true},
    {3, Table, 25, 1, 3, 3, true},
    {3, Table, 22, 2, 5, 2, false, 23},
    {3, Table, 24, 3, 6, 3, false, 25},

    {4, Bar, 16, 0, 0, 1},
    {4, Bar, 17, 1, 1, 1},
    {4, Table, 21, 0, 2, 2, true},
    {4, Table, 23, 1, 3, 2, true},

    {5, Bar, 0, 0, 0, 2},
    {5, Bar, 1, 1, 1, 3},
    {5, Table, 2, 0, 2, 0},
    {5, Table, 5, 1, 3, 1, true},

    {6, Bar, 0, 0, 0, 1},
    {6, Bar, 1, 1, 1, 1},
    {6, Table, 2, 0, 2, 2, true},
    {6, Table, 3, 1, 3, 0, true},

    {7, Bar, 0, 0, 0, 1},
    {7, Bar, 1, 1, 1, 1},
    {7, Table, 3, 1, 3, 2, true},
    {7, Table, 5, 3, 5, 2, true},

    {8, Bar, 16, 0, 0, 1, true, -1, 238},
    {8, Bar, 17, 1, 1, 0, true, -1, 238},
    {8, Table, 21, 0, 2, 1, false, -1, 114},
    {8, Table, 23, 2, 3, 1, false, -1, 114},

    {9, Bar, 0, 0, 0, 0},
    {9, Bar, 1, 1, 1, 0},
    {9, Table, 2, 0, 2, 2, true},
    {9, Table, 3, 1, 3, 2, true},

    {10, Bar, 9, 0, 0, 1},
    {10, Bar, 10, 1, 1, 2},
    {10, Table, 15, 0, 2, 3},
    {10, Table, 18, 1, 3, 4, true},

    {11, Bar, 0, 0, 0, 1},
    {11, Bar, 1, 1, 1, 2},
    {11, Table, 3, 0, 2, 3},
    {11, Table, 5, 1, 3, 4, true},
};

constexpr float ScreenEdge = 9999;  // as firstGuestStartX: beyond any screen, so the guest starts at its edge
constexpr int NoStreet = 999;       // as firstStreetNode: higher than any node
// Columns: restaurant, firstGuestNode, firstGuestRoute, node, route, entrance, turnedAwayRoute, firstStreetNode,
// streetShrink, firstGuestStartX (see Seats.h). Restaurant 11 uses the door of restaurant 10, see FloorPlanOf.
constexpr Door Doors[]{
    {1, 244, 1, 251, 0, 239, 4, 225, 0.12f, ScreenEdge},
    {2, 220, 0, 220, 0, 208, 4, 201},
    {3, 211, 1, 223, 0, 208, 4, NoStreet, 0.12f, ScreenEdge},
    {4, 211, 1, 221, 0, 208, 4, NoStreet, 0.12f, ScreenEdge},
    {5, 240, 1, 248, 0, 239, 4, 225, 0.2f, 160},
    {6, 251, 0, 251, 0, 239, 4, 225, 0.15f},
    {7, 168, 1, 168, 0, 175, 6, NoStreet},
    {8, 242, 1, 249, 0, 238, 4, 226, 0.15f},
    {9, 223, 0, 223, 0, 208, 4, NoStreet},
    {10, 248, 1, 251, 0, 241, 4, 225},
};
// This checks only the last restaurant. DoorOf uses the floor plan's number less one as an index,
// so the doors must be listed in order from 1, without gaps.
static_assert(FloorPlanOf(std::size(Restaurants)) <= std::ssize(Doors),
              "a new restaurant needs a door, or the floor plan of another one");
// Only the last row is compared, so the seats of the newest restaurant belong at the end of the
// table.
static_assert(Seats[std::size(Seats) - 1].restaurant == std::ssize(Restaurants),
              "a new restaurant needs seats");
// The second door of restaurant 8 leads only to its tables; the one in `Doors` leads only to its bar. The columns
// are the same.
constexpr Door SideDoor{8, 0, 2, 0, 2, 114, 5, NoStreet};

// `randomIndex` must return a number from 0 to one less than the count it gets. It isn't called if
// the list is empty.
const Seat* PickRandom(const std::vector<const Seat*>& free, const std::function<int(int)>& randomIndex) {
    if (free.empty()) return nullptr;
    return free[static_cast<size_t>(randomIndex(static_cast<int>(free.size())))];
}
}

const Seat* ChooseSeat(const SeatRequest& request, const std::function<bool(int)>& isTaken,
                       const std::function<int(int)>& randomIndex) {
    std::vector<const Seat*> candidates, bar, table;
    for (const Seat& seat : Seats) {
        if (seat.restaurant != request.restaurant || isTaken(seat.place)) continue;
        // Companion seats are left to SeatAcross. An entrance of 0 fits every door; in restaurant
        // 8, a guest at node 114 can only get place 21 or 23.
        if (seat.companionOf >= 0 || (seat.entrance && seat.entrance != request.entrance)) continue;
        candidates.push_back(&seat);
        (seat.kind == Bar ? bar : table).push_back(&seat);
    }
    if (candidates.empty()) return nullptr;
    const Seat* preferred = request.preference == AnyPlace   ? candidates.front()
                            : request.preference == BarPlace ? PickRandom(bar, randomIndex)
                                                             : PickRandom(table, randomIndex);
    // If the preferred kind is full, the first other free place will do: with places 0 and 1 of
    // restaurant 1 taken, a guest who prefers the bar gets place 3.
    return preferred ? preferred : candidates.front();
}

bool HasRoom(const SeatRequest& request, const std::function<bool(int)>& isTaken) {
    if (request.preference == AnyPlace) return true;  // these guests come in even if everything is taken
    // Unlike ChooseSeat, this doesn't fall back on the other kind: if the bar is full, free tables
    // don't count for a guest who wants the bar. A free companion seat doesn't count either, as
    // ChooseSeat wouldn't offer it.
    return std::ranges::any_of(Seats, [&](const Seat& seat) {
        return seat.restaurant == request.restaurant && seat.companionOf < 0 &&
               seat.kind == (request.preference == BarPlace ? Bar : Table) && !isTaken(seat.place);
    });
}

// The kind is needed because both kinds number their routes from 0: in restaurant 1, route 0 leads
// to bar place 0 and to table place 3.
const Seat* FindSeat(int restaurant, Target kind, int route) {
    for (const Seat& seat : Seats)
        if (seat.restaurant == restaurant && seat.kind == kind && seat.route == route) return &seat;
    return nullptr;
}

// Null if the place has no companion seat. In restaurant 2, place 2 gives place 23, but place 0
// gives null. Whether the seat is taken isn't checked.
const Seat* SeatAcross(const Seat& first) {
    for (const Seat& seat : Seats)
        if (seat.restaurant == first.restaurant && seat.companionOf == first.place) return &seat;
    return nullptr;
}

const Door& DoorOf(int restaurant) {
    // Restaurant 11 has floor plan 10 and so gets Doors[9]. The clamp turns plan numbers outside
    // the table into the first or last door, which keeps the index valid.
    return Doors[std::clamp(FloorPlanOf(restaurant), 1, static_cast<int>(std::size(Doors))) - 1];
}

const Door& ChooseDoor(int restaurant, const std::function<bool(int)>& isTaken) {
    const Door& main = DoorOf(restaurant);
    if (restaurant != SideDoor.restaurant) return main;
    // In restaurant 8, only bar places 16 and 17 have the main door's entrance, 238. Once both are
    // taken, guests use the side door.
    const bool hasFreeBarPlace = std::ranges::any_of(Seats, [&](const Seat& seat) {
        return seat.restaurant == restaurant && seat.entrance == main.entrance && !isTaken(seat.place);
    });
    return hasFreeBarPlace ? main : SideDoor;
}
