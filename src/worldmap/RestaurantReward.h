// The reward for opening a restaurant.
#pragma once
#include "app/PendingRewards.h"

struct RestaurantReward : Reward {
    int starterPack = 0;  // from now on, 1: the starter pack is offered after some wins; 0: it isn't

    static RestaurantReward Of(int restaurant);  // empty if the configuration tables have none
};
