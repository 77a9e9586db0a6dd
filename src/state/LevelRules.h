// What a level asks for and what it forbids: one table for all screens, with picture, counter and words.
#pragma once
#include <string>

#include "state/Kinds.h"

struct ShiftSetting;

struct GoalKind {  // by GameSetting.Type_Level
    LEVEL_TYPE type;
    const char* picture;
    const char* counterPicture;  // small, on the top bar
    const char* info;            // term of the explanation
    const char* missing;         // term of how much is still to come
    int ShiftSetting::*count;
    const char* missed;  // for the statistics
    int mostOfGuest;     // that one can bring; 0: nobody knows
};

struct RuleKind {  // by GameSetting.Condition_Level
    LEVEL_TYPE type;
    const char* picture;
    bool ShiftSetting::*broken;
    int helper;          // the kind of helper pack that fits such a loss
    const char* chance;  // term of what happened
    const char* missed;
};

const GoalKind* Goal();  // of the chosen level; none for a kind that does not exist
const RuleKind* Rule();  // none if it forbids nothing
bool AsksFor(LEVEL_TYPE goal);
bool Forbids(LEVEL_TYPE rule);
bool IsTimed();  // it ends when the time is up, else with its last guest

int GoalCount();
bool GoalReached();
bool RuleBroken();  // false, too, if there is none
bool WouldWin();    // if the shift ended now

std::string LevelName();  // "12-2": level and star

int CheckLevelRest();   // the level's number within its restaurant; 0 if it is none of this world
bool CheckTypeLevel();  // the goal is coins
int getScore();         // for the high scores
std::string OnGetGoalDescription(LEVEL_TYPE type, int goal = 0);  // "Serve 12 dishes"
std::string GetLevelTrackingFormat(int level);                    // 7 is "0007"
