// How far a player has got, as the game server stores it: "175-2" is level 175, counted through all worlds, at its second
// star. On the map that is level 15 of world 3.
#pragma once
#include <string>

struct BestLevel {
    int total = 0;  // 0 if it could not be read
    int rank = 1;
    int world = 1, level = 1;

    static BestLevel Parse(const std::string& text);
    static BestLevel OfPlayer();
    std::string Text() const { return std::to_string(level) + "-" + std::to_string(rank); }  // "15-2"
    std::string WorldName() const { return "WorldName" + std::to_string(world); }            // a text key
};
