// Which of a level's stars award its key and its card. Keys open the gates on the map, cards pay for jobs in the
// resort.
#pragma once

struct LevelAwards {
    int keyStar = 0, cardStar = 0;  // 1 to 3; 0: none
    static LevelAwards Of(int world, int level);
};

// Awards missing keys and cards for stars that the player has already won. They can be missing after a saved
// game has come from another device, or after the configuration tables have changed. Covers all worlds, because
// their cards pay for the same resort. After all stars, also completes the achievements that need levels.
void GiveMissingAwards();
