// The rules of the chosen level, from the configuration tables.
#pragma once
#include <map>

#include "state/Kinds.h"
#include "state/Numbered.h"

struct LevelSetting {
    int Mode_Level = 0;       // 1: against the clock, otherwise a number of customers
    int Type_Level = 0;       // the goal: 1 coins, 2 dishes, 3 likes
    int Condition_Level = 0;  // 0 none, 1 nothing thrown away, 2 nothing burnt, 3 nobody leaves
    int GOAL = 0;
    int CUS_NUM = 0;  // seconds or customers left; falls while the level runs, and rescue offers raise it
    int Max_Cus = 0;
    std::map<int, InfoCustomer> _infoCusLevel;  // in order of arrival, from 0
    int TimeCreateCustomer = 0;                 // seconds from one customer to the next
    float TIME_CUS = 0;                         // seconds of patience
    float extraTime = 0;                        // a served dish gives back TIME_CUS divided by this
    float calExtraTime = 0;                     // the same in seconds
    float Time_Combo = 0;                       // seconds the combo clock takes to run out
    int Bonus3Star = 0;                         // gems
    int Recommend_Boost = 0;       // the booster recommended before the level, 1 to 3; 0 and 4: none
    Numbered<int, 11> UnlockFood;  // the level that brings each food of the restaurant; 0: there is no such food
};
