// Where the player is: world, restaurant, level, keys, cards and stars.
#pragma once
#include <vector>

struct ProgressSetting {
    int IDWorldMap = 0;     // 1 to 3; on the resort's island, the world that the player came from
    int IDRestaurant = 0;   // 1 to 9, see Restaurants.h
    int Num_Levels = 0;     // counted within the world
    int RankLevel = 0;      // 1 to 3: the star that the player is trying to win
    int Num_LevelsTmp = 0;  // the level that the player left last; the map continues from there

    int IndexRankKey = 0, IndexRankCard = 0;     // the ranks at which the level gives its key and its card
    bool isShowKey = false, isShowCard = false;  // just won; the map shows it and clears the flag

    int CurrentStarWorld1 = 0, CurrentStarWorld2 = 0, CurrentStarWorld3 = 0;

    // Set after the program's start and on the way to and from the resort: the map opens no level by itself, and its
    // wallet doesn't count up.
    bool isPlayGame = false;
    int GameLost = 0;
    bool isTruHeart = false;  // a heart is held while the game is in the background
    bool ReplayGame = false;
    int _NumberWinAds = 0;

    // Kept up to date once a map has opened, but never read: the game uses the stored values, see LevelProgress.h.
    int maxLevelWorld = 0;     // number of levels in the world
    int _indexLevelKey = 0;    // the level of the world's next lock
    int CurentKey = 0;         // keys of the world
    int CurentCard = 0;        // cards of all worlds
    std::vector<int> LstStar;  // stars of each level of the world; level 1 is at 0
    bool SeclectMap = false;   // a world was just chosen
    bool LoginGame = false;    // the map opens for the first time in this run
};
