// What the player gets when a restaurant opens.
#pragma once

struct RestaurantReward {
    int coins = 0, gems = 0;
    int heartMinutes = 0;  // of unlimited hearts
    int starterPack = 0;   // 1: the starter pack is offered after its levels

    static RestaurantReward Of(int restaurant);  // nothing if the tables know none
};
