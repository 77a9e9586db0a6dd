/*
 * Turns a restaurant's row in the configuration into its opening reward, or logs a warning and
 * returns an empty one.
 */
#include "worldmap/RestaurantReward.h"

#include <cstdint>
#include <string>

#include "platform/base/Log.h"
#include "state/ConnectDB.h"

RestaurantReward RestaurantReward::Of(int restaurant) {
    // Values are read by position: Coins is 2, so this order must match the table's columns.
    enum Column { Restaurant, Gems, Coins, StarterPack, HeartMinutes };  // of the table RewardRest
    // The loop returns in its first pass, so further rows for the same restaurant are ignored.
    if (!ConnectDB.tables.Empty())
        for (const ConfigRow* row : ConnectDB.Table("RewardRest").Where("RestID", int64_t{restaurant}))
            return {{.coins = row->Int(Coins),
                     .gems = row->Int(Gems),
                     .heartMinutes = row->Int(HeartMinutes),
                     .reason = "REWARD_NEW_REST"},
                    /*offersStarterPack*/ row->Int(StarterPack)};
    LogWarning("RewardRest has no row for restaurant " + std::to_string(restaurant) +
               ": opening it brings no reward");
    return {};
}
