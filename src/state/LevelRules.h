// The goals and rules of levels: one table for all screens, with pictures, counters and texts.
#pragma once
#include <string>

#include "state/Kinds.h"

struct ShiftSetting;

struct GoalKind {  // numbered by GameSetting.Type_Level
    LEVEL_TYPE type;
    const char* picture;
    const char* counterPicture;  // the small one on the top bar
    const char* info;            // text key that explains the goal
    const char* missingTextKey;  // text key that says how much is still missing
    int ShiftSetting::*count;
    const char* lossCode;  // the reason of a loss, for the analytics
    int maxPerGuest;       // how much one guest can add at most; 0: unknown
};

struct RuleKind {  // numbered by GameSetting.Condition_Level
    LEVEL_TYPE type;
    const char* picture;
    bool ShiftSetting::*broken;
    int booster;                // the kind of helper pack to offer after such a loss
    const char* brokenTextKey;  // text key that says how the rule was broken
    const char* lossCode;
};

const GoalKind* Goal();  // of the chosen level; null for an unknown kind
const RuleKind* Rule();  // null if the level has no rule
bool AsksFor(LEVEL_TYPE goal);
bool Forbids(LEVEL_TYPE rule);
bool IsTimed();  // the level ends when the time is up, otherwise with its last guest

int GoalCount();
bool GoalReached();
bool RuleBroken();  // also false if there is no rule
bool WouldWin();    // if the shift ended now

std::string LevelName();  // "12-2": level and star

int CheckLevelRest();   // the level's number within its restaurant; 0 if that isn't in the current world
bool CheckTypeLevel();  // the goal is coins
int getScore();         // for the high scores
std::string OnGetGoalDescription(LEVEL_TYPE type, int goal = 0);  // "Serve 12 dishes"
std::string GetLevelTrackingFormat(int level);                    // 7 is "0007"
