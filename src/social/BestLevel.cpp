#include "social/BestLevel.h"

#include <algorithm>
#include <cstdio>

#include "platform/storage/KeyValueStore.h"
#include "state/Restaurants.h"
#include "state/StoredKeys.h"

BestLevel BestLevel::Parse(const std::string& text) {
    BestLevel best;
    // The star may be missing: "175" means "175-1".
    if (std::sscanf(text.c_str(), "%9d-%1d", &best.globalLevel, &best.star) < 1 || best.globalLevel <= 0)
        return {};
    best.star = std::clamp(best.star, 1, 3);
    auto [world, level] = ToWorldLevel(best.globalLevel);
    best.world = world;
    // A number beyond the last level of the game is shown as the last level.
    best.level = std::min(level, FindWorld(world)->levelCount);
    return best;
}

BestLevel BestLevel::OfPlayer() { return Parse(Storage().GetString(BestLevelKey, "1-1")); }
