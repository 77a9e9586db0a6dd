// The kinds of goals and rules that levels have, with their pictures, counters and texts, and the state of the
// chosen level's goal and rule. A rule is something the player must avoid, such as burning food.
#pragma once
#include <string>

#include "state/SharedTypes.h"

struct ShiftSetting;

// What the booster pack that the map offers after a loss helps against. Stored as "Helper".
enum HelperPack { NoBurnPack = 1, TimerPack, DoubleCoinsPack, PatiencePack };

struct GoalKind {
    LEVEL_TYPE type;
    const char* textKey;  // "Serve {0} dishes"
    const char* picture;
    const char* counterPicture;  // the small picture on the top bar
    const char* infoTextKey;     // text key that explains the goal
    const char* missingTextKey;  // text key that says how much is still missing
    int ShiftSetting::*count;    // coins, dishes or likes that the player has earned in this level
    const char* lossCode;        // the reason for a loss, for analytics
};

struct RuleKind {
    LEVEL_TYPE type;
    const char* textKey;  // "Burn nothing"
    const char* picture;
    bool ShiftSetting::*isBroken;
    HelperPack helperPack;      // offered after this loss
    const char* brokenTextKey;  // text key that says how the rule was broken
    const char* lossCode;
};

const GoalKind* Goal();  // of the chosen level; null for an unknown kind
const RuleKind* Rule();  // null if the level has no rule
bool HasGoal(LEVEL_TYPE goal);
bool HasRule(LEVEL_TYPE rule);
bool IsTimed();  // the level ends when its time is up, not after its last guest

int GoalProgress();  // the coins, dishes or likes that count towards the goal so far
bool IsGoalReached();
bool IsRuleBroken();       // also false if there is no rule
void MarkRulesUnbroken();  // also those that this level doesn't have
bool WouldWinNow();
bool IsShiftRunning();      // the level has begun, and is neither paused nor in a tutorial
bool AreStationsStopped();  // during a pause, and at the end of a level, while guests still move

std::string LevelName();  // "12-2": the chosen level, and the star that the player is trying to win

int CheckLevelRest();  // the level's number within its restaurant; 0 if the restaurant isn't in the current world
bool CheckTypeLevel();  // the goal is coins, or unknown
// The score for just reaching the goal, not the player's: a point for each coin, or 10 for each dish or like. The
// high scores show it in a row of its own.
int getScore();
std::string OnGetGoalDescription(LEVEL_TYPE type, int goal = 0);  // "Serve 12 dishes"; also for rules
std::string GetLevelTrackingFormat(int level);                    // 7 is "0007"
