#include "social/BestLevel.h"

#include <cstdio>

#include "state/Restaurants.h"

BestLevel BestLevel::Read(const std::string& told) {
    BestLevel best;
    if (std::sscanf(told.c_str(), "%9d-%1d", &best.total, &best.rank) < 1 || best.total <= 0) return {};
    best.rank = std::clamp(best.rank, 1, 3);
    const World* world = Worlds;
    best.level = best.total;
    for (; best.level > world->levels && world != std::end(Worlds) - 1; ++world) best.level -= world->levels;
    best.level = std::min(best.level, world->levels);
    best.world = world->id;
    return best;
}
