// The reward for opening a restaurant.
#pragma once
#include "app/PendingRewards.h"

struct RestaurantReward : Reward {
    int offersStarterPack = 0;  // 1: from now on, some wins bring an offer of the starter pack; 0: they don't

    static RestaurantReward Of(int restaurant);  // empty if the configuration tables have none
};
