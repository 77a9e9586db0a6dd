// Plays whole careers in the real game, to check that it is fair to slow players and stays exciting for others:
//     career PLAYER [SEED] [stars]                  from the first level to the last; "stars": then also for all stars
//     career levels PLAYER [COUNT] [RESTAURANT]     COUNT first attempts at each level and star
// PLAYER is slowest, slow, usual or quick. Each SEED gives a different career.
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <string>
#include <vector>

#include "Career.h"
#include "FirstAttempts.h"
#include "state/Restaurants.h"

int main(int argumentCount, char** arguments) {
    std::vector<std::string> args(arguments + 1, arguments + argumentCount);
    const bool playsSingleLevels = !args.empty() && args[0] == "levels";
    if (playsSingleLevels) args.erase(args.begin());
    args.resize(3);  // missing arguments are empty
    const Player* player = FindPlayer(args[0]);
    if (!player) {
        std::puts("Usage: career PLAYER [SEED] [stars]\n       career levels PLAYER [COUNT] [RESTAURANT]");
        return 1;
    }
    const auto seedOrCount = static_cast<unsigned>(std::max(1, std::atoi(args[1].c_str())));
    if (!playsSingleLevels) {
        Career(*player, seedOrCount).Play(args[2] == "stars");
        return 0;
    }
    for (const Restaurant& restaurant : Restaurants)
        if (restaurant.world != 0 && (args[2].empty() || std::to_string(restaurant.id) == args[2]))
            PlayFirstAttempts(*player, seedOrCount, restaurant);
}
