// Counts what the player does for achievements, such as serving dishes and getting likes.
#pragma once

void AddScoreAchiment(int type, int number = 1);  // `type` is the achievement's number in awards.txt
