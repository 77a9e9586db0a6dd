#include "worldmap/RestaurantReward.h"

#include "platform/base/Log.h"
#include "state/ConnectDB.h"

RestaurantReward RestaurantReward::Of(int restaurant) {
    if (!ConnectDB.tables.Empty())
        for (const ConfigRow* row : ConnectDB.Table("RewardRest").Where("RestID", int64_t{restaurant}))
            return {
                {.coins = row->Int(2), .gems = row->Int(1), .heartMinutes = row->Int(4), .reason = "REWARD_NEW_REST"},
                /*starterPack*/ row->Int(3)};
    LogWarning("RewardRest has no row for restaurant " + std::to_string(restaurant) +
               ": opening it brings no reward");
    return {};
}
