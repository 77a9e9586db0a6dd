// The key and the card that each level gives, and with which of its stars.
#pragma once

struct LevelAwards {
    int keyStar = 0, cardStar = 0;  // 1 to 3; 0: none
    static LevelAwards Of(int world, int level);
};

// Gives what levels owe whose star is there already: progress that came from another device, or tables that changed.
void CatchUpAwards(int world);
