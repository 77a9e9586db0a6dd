// Which of a level's stars award its key and its card.
#pragma once

struct LevelAwards {
    int keyStar = 0, cardStar = 0;  // 1 to 3; 0: none
    static LevelAwards Of(int world, int level);
};

// Awards the keys and cards of stars that are already won. Some are missing after progress has come from
// another device, or after the tables have changed.
void AwardMissingKeysAndCards(int world);
