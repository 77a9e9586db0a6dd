// What a level asks for and what it forbids: one table for all screens, with picture, counter and words.
#pragma once
#include <string>

#include "state/GameSetting.h"
#include "state/Kinds.h"

struct GoalKind {  // by GameSetting.Type_Level
    LEVEL_TYPE type;
    const char* picture;
    const char* counterPicture;  // small, on the top bar
    const char* info;            // term of the explanation
    int ShiftSetting::*count;
    const char* missed;  // for the statistics
};

struct RuleKind {  // by GameSetting.Condition_Level
    LEVEL_TYPE type;
    const char* picture;
    bool ShiftSetting::*broken;
    int mark;            // how TopBar::RotateIfinish shows it the first time; 0: RotateIfinishNomal does
    int helper;          // the kind of helper pack that fits such a loss
    const char* chance;  // term of what happened
    const char* missed;
};

const GoalKind* Goal();  // of the chosen level; none for a kind that does not exist
const RuleKind* Rule();  // none if it forbids nothing

int GoalCount();
bool GoalReached();
bool RuleBroken();  // false, too, if there is none

std::string LevelName();  // "12-2": level and star
