// How far a player has got, as saved games store it under "MAX_LEVEL". "175-2" means that level 175 is unlocked and
// that the player won star 2 in the level before it. Levels are counted through all worlds: 175 is level 15 of
// world 3.
#pragma once
#include <string>

struct BestLevel {
    int globalLevel = 0;       // counted through all worlds; 0 if the text was unreadable
    int star = 1;              // 1 to 3, won in the level before
    int world = 1, level = 1;  // on the map

    static BestLevel Parse(const std::string& text);
    static BestLevel OfPlayer();
    std::string LevelAndStar() const { return std::to_string(level) + "-" + std::to_string(star); }  // "15-2"
    std::string WorldNameTextKey() const { return "WorldName" + std::to_string(world); }
};
