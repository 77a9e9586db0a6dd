// The reward for opening a restaurant.
#pragma once
#include "app/PendingRewards.h"

struct RestaurantReward : Reward {
    int starterPack = 0;  // 1: the starter pack is offered after wins there

    static RestaurantReward Of(int restaurant);  // empty if the tables have none
};
