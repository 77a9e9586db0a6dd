// Plays whole careers in the real game, to check that it is fair to slow players and stays exciting for others:
//     career PLAYER [SEED] [stars]                  from the first level to the last, then optionally for all stars
//     career levels PLAYER [COUNT] [RESTAURANT]     COUNT first attempts at each level and star
// PLAYER is slow, usual or quick.
#include <cstdio>

#include "Career.h"
#include "FirstAttempts.h"
#include "state/Restaurants.h"

int main(int argumentCount, char** arguments) {
    std::vector<std::string> args(arguments + 1, arguments + argumentCount);
    const bool playsSingleLevels = !args.empty() && args[0] == "levels";
    args.erase(args.begin(), args.begin() + playsSingleLevels);
    args.resize(3);
    const Player* player = FindPlayer(args[0]);
    if (!player)
        return std::puts(
                   "Usage: career PLAYER [SEED] [stars]\n       career levels PLAYER [COUNT] [RESTAURANT]"),
               1;
    const auto seedOrCount = static_cast<unsigned>(std::max(1, std::atoi(args[1].c_str())));
    if (!playsSingleLevels) return Career(*player, seedOrCount).Play(args[2] == "stars"), 0;
    for (const Restaurant& kitchen : Restaurants)
        if (kitchen.world && (args[2].empty() || std::to_string(kitchen.id) == args[2]))
            PlayFirstAttempts(*player, seedOrCount, kitchen);
}
