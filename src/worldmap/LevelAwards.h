// Which of a level's stars award its key and its card.
#pragma once

struct LevelAwards {
    int keyStar = 0, cardStar = 0;  // 1 to 3; 0: none
    static LevelAwards Of(int world, int level);
};

// Hands out the keys and cards of stars that are already won: after progress came from another device, or
// after the tables changed.
void CatchUpAwards(int world);
