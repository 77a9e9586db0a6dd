// The player's position in the game and progress: world, restaurant, level, keys, cards and stars.
// Cards pay for jobs in the resort.
#pragma once
#include <vector>

struct ProgressSetting {
    int IDWorldMap = 0;  // 1 to 3; in the resort, the world that the player came from; 0 in a testers' restaurant
    int IDRestaurant = 0;  // see Restaurants.h
    int Num_Levels = 0;    // the chosen level, numbered within the world
    int RankLevel = 0;     // 1 to 3: the star that the player is trying to win
    int Num_LevelsTmp = 0;
    int& LastPlayedLevel() { return Num_LevelsTmp; }  // 0: the player comes to the map from no level

    int IndexRankKey = 0, IndexRankCard = 0;  // which star, 1 to 3, brings the level's key and its card; 0: none
    bool isShowKey = false, isShowCard = false;  // just won: the map shows this and clears the flag

    int CurrentStarWorld1 = 0, CurrentStarWorld2 = 0, CurrentStarWorld3 = 0;  // stars won in each world

    bool isPlayGame = false;
    // How the player comes to the map. It then opens no level by itself, and its wallet doesn't count up.
    bool& FromTitleOrResort() { return isPlayGame; }
    int GameLost = 0;  // counts lost levels, but see ReplayGame; if odd, the map can offer a helper pack
    bool isTruHeart = false;  // a heart was taken because the game is in the background, see HeldHeart.h
    // The player has replayed a lost level since the start of the program. A win then adds 1 to an odd
    // GameLost, so that the map offers no helper pack.
    bool ReplayGame = false;
    int _NumberWinAds = 0;  // wins since a guest on the map last offered an ad

    // Never read by the game. LevelProgress.h has the gates, keys, cards and stars that it uses.
    int maxLevelWorld = 0;     // number of levels in the world
    int _indexLevelKey = 0;    // the level of the world's next gate
    int CurentKey = 0;         // keys of the world
    int CurentCard = 0;        // cards of all worlds
    std::vector<int> LstStar;  // stars of each level of the world; level 1 is at 0
    bool SeclectMap = false;   // a world was just chosen
    bool LoginGame = false;    // the map opens for the first time since the start of the program
};
