// Plays whole careers through the real levels, to check that they are fair to slow players and stay exciting for others:
//     career PLAYER [SEED] [stars]                  from the first level to the last, then optionally for all stars
//     career levels PLAYER [SEEDS] [RESTAURANT]     first tries at every level and star
// PLAYER is slow, usual or quick.
#include <cstdio>

#include "Career.h"
#include "FirstTries.h"
#include "state/Restaurants.h"

int main(int count, char** arguments) {
    std::vector<std::string> words(arguments + 1, arguments + count);
    const bool levels = !words.empty() && words[0] == "levels";
    words.erase(words.begin(), words.begin() + levels);
    words.resize(3);
    const Player* player = FindPlayer(words[0]);
    if (!player)
        return std::puts("career PLAYER [SEED] [stars]\ncareer levels PLAYER [SEEDS] [RESTAURANT]"), 1;
    const auto number = static_cast<unsigned>(std::max(1, std::atoi(words[1].c_str())));
    if (!levels) return Career(*player, number).Play(words[2] == "stars"), 0;
    for (const Restaurant& kitchen : Restaurants)
        if (kitchen.world && (words[2].empty() || std::to_string(kitchen.id) == words[2]))
            PlayFirstTries(*player, number, kitchen);
}
