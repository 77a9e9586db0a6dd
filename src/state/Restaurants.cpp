#include "state/Restaurants.h"

const World* FindWorld(int id) { return id >= 1 && id <= std::ssize(Worlds) ? &Worlds[id - 1] : nullptr; }

const Restaurant* FindRestaurant(int id) {
    return id >= 1 && id <= std::ssize(Restaurants) ? &Restaurants[id - 1] : nullptr;
}

const Restaurant* RestaurantOfLevel(int world, int level) {
    const Restaurant* found = nullptr;
    for (const Restaurant& restaurant : Restaurants)
        if (restaurant.world == world && (!found || level >= restaurant.firstLevel)) found = &restaurant;
    return found;
}
