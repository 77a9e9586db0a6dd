// The running level: what was earned, what went wrong, who is there, which boosters work. Its scene resets all of it when
// it opens. What was chosen on the way there stays.
#pragma once
#include <string>
#include <vector>

#include "platform/base/Ref.h"

class CustomerObject;

struct ChosenSetting {  // before the level
    bool isNofire = false, isNoTimer = false, isNoPrice = false;
    bool isUsingSpeed = false;  // until the chef runs
};

struct ShiftSetting {
    int Current_Coins = 0, Current_Likes = 0, Current_Dishes = 0;
    int Coins_Recycle = 0;  // lost to the bin
    int Coins_Combo = 0, Coins_DecoBonus = 0;
    int CountPointNull = 0;  // customers present; a new one comes while there are 3 or less

    std::vector<Ref<CustomerObject>> LstCustomerCreate;    // present
    std::vector<Ref<CustomerObject>> LstCustomerComplete;  // served and leaving
    std::vector<int> LstCusID;                             // those who were served, for the statistics

    bool isHungry = false;       // a customer left unserved
    bool isItemFire = false;     // food burnt
    bool isItemRecebin = false;  // food was thrown away

    bool isStartGame = false;  // customers come, clocks run
    bool isOnPause = false;
    bool isInLesson = false;   // guests, clocks and patience wait for it
    bool isPauseGame = false;  // the pause popup is open
    bool isGamewin = false, isGameLose = false;
    // The rescue offer that is open. isNeedTimer also makes pans and patience stand still: from the moment the time is up,
    // and while all cheer after a win.
    bool isNeedTimer = false, isNeedCus = false, isNeedBoostChance = false;
    bool isUsedChanceBoost = false;  // the second chance was taken

    bool isUsingFaskcook = false;
    int Count_NMC = 0, Count_NMT = 0, Count_2nd = 0, Count_Speed = 0,
        Count_Pacitence = 0;  // uses in this level
};
