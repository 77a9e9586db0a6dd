// The reward for opening a restaurant.
#pragma once
#include "app/PendingRewards.h"

struct RestaurantReward : Reward {
    // 1: until the next restaurant opens, the starter pack is offered after some wins. 0: it isn't.
    int offersStarterPack = 0;

    static RestaurantReward Of(int restaurant);  // empty if the configuration tables have none
};
