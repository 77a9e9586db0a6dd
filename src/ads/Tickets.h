// Ninety-nine tickets for a gift that nobody knows before: each prize has as many as the tables say.
#pragma once
#include <vector>

#include "app/OwedPrizes.h"

struct Lot {
    int tickets;
    Prize prize;
    bool isAllowed = true;  // its tickets are missing then, and nobody else gets them
};

// All that may be drawn. What the lots leave of the 99 belongs to `rest`.
std::vector<Prize> Tickets(const std::vector<Lot>& lots, const Prize& rest);

std::vector<Prize> TicketsOfMap();    // for a film on the map
std::vector<Prize> TicketsOfGuest();  // who comes with a parcel
