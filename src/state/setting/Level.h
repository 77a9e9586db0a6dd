// The rules of the level that the player has chosen, from the balance tables.
#pragma once
#include <map>

#include "state/OneBasedArray.h"
#include "state/SharedTypes.h"

// LEVEL_TYPE numbers the same goals and rules differently.
enum GoalNumber { CoinGoal = 1, DishGoal, LikeGoal };
enum RuleNumber { NoRule, NoWasteRule, NoBurnRule, NoGuestLeavesRule };

struct LevelSetting {
    int Mode_Level = 0;       // 1: the level ends when its time is up; otherwise after a number of guests
    int Type_Level = 0;       // a GoalNumber
    int Condition_Level = 0;  // a RuleNumber
    int GOAL = 0;             // how many coins, dishes or likes the player needs
    int CUS_NUM = 0;          // the number of guests, which isn't counted down
    int& SecondsLeft() { return CUS_NUM; }      // timed levels use the same field for this
    int Max_Cus = 0;                            // number of guests in _infoCusLevel
    std::map<int, InfoCustomer> _infoCusLevel;  // in order of arrival, from 0
    int TimeCreateCustomer = 0;                 // shortest time between two guests, in seconds
    float TIME_CUS = 0;                         // seconds of patience, without the bonus of the chef's outfit
    // A divisor, not a time: calExtraTime is TIME_CUS, before any decorations add to it, divided by extraTime.
    float extraTime = 0;
    float calExtraTime = 0;   // seconds of patience that a served dish restores
    float Time_Combo = 0;     // seconds until a full combo clock has run out
    int Bonus3Star = 0;       // gems for winning the chosen star, whichever it is
    int Recommend_Boost = 0;  // the recommended booster: 1 no burning, 2 timer, 3 double coins; otherwise none
    // The level that introduces each food of the restaurant; 0: the restaurant has no food of this number.
    OneBasedArray<int, 11> UnlockFood;
};
