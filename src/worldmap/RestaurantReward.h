// What the player gets when a restaurant opens.
#pragma once
#include "app/PendingRewards.h"

struct RestaurantReward : Reward {
    int starterPack = 0;  // 1: the starter pack is offered after its levels

    static RestaurantReward Of(int restaurant);  // empty if the tables have none
};
