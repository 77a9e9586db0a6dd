// State of the running level, also called a shift: earnings, mistakes, guests and active boosters. The level's
// scene resets ShiftSetting when it opens, but not ChosenBoosterSetting.
#pragma once
#include <vector>

#include "platform/base/Ref.h"

class CustomerObject;

// Boosters chosen before the level.
struct ChosenBoosterSetting {
    bool isNofire = false, isNoTimer = false, isNoPrice = false;
    bool& QuickPans() { return isNoTimer; }  // halves cooking times
    bool& DoubleCoins() { return isNoPrice; }
    bool isUsingSpeed = false;  // the speed booster (a faster chef); reset when the level starts it
};

struct ShiftSetting {
    int Current_Coins = 0, Current_Likes = 0, Current_Dishes = 0;
    int Coins_Recycle = 0;                     // lost by throwing food away
    int Coins_Combo = 0, Coins_DecoBonus = 0;  // extra coins for combos and for decorated tables
    int CountPointNull = 0;
    int& ActiveGuests() { return CountPointNull; }  // yet to pay or give up; a table for two counts as one

    std::vector<Ref<CustomerObject>> LstCustomerCreate;    // all guests until they are out of the door again
    std::vector<Ref<CustomerObject>> LstCustomerComplete;  // outside again and walking away, served or not
    std::vector<int> LstCusID;                             // CustomerObject::ID_Cus of each guest served

    bool isHungry = false;       // a guest left unserved
    bool isItemFire = false;     // food was burnt
    bool isItemRecebin = false;  // food was thrown away

    bool isStartGame = false;   // the level has begun, see also IsShiftRunning()
    bool isOnPause = false;     // the chef, guests and clocks stand still, see level/LevelState.h
    bool isInTutorial = false;  // a tutorial is running, see tutorials/TutorialHC.h
    bool isPauseGame = false;   // the pause popup is open
    bool isGamewin = false, isGameLose = false;
    // Which rescue offer is open: more time, more guests or a second chance. isNeedTimer also stops pans and
    // patience: it is set when the time is up or everybody is served, and after a win.
    bool isNeedTimer = false, isNeedCus = false, isNeedBoostChance = false;
    bool isUsedChanceBoost = false;  // the second chance was taken

    bool isUsingFaskcook = false;  // the fast-cook booster is active, until the level ends

    // How often boosters were used in this level: more guests, more time, second chance, speed, patience
    int Count_NMC = 0, Count_NMT = 0, Count_2nd = 0, Count_Speed = 0, Count_Pacitence = 0;
};
