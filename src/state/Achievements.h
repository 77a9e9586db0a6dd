// Counts what the player does for achievements, such as serving dishes and getting likes.
#pragma once

// Adds to the count of an achievement, given by its number in content/balance/awards.txt.
void AddScoreAchiment(int achievement, int count = 1);
// Counts today for the achievement about days played, but at most one day in 24 hours. Called when the game starts and
// when a map opens, because the game may stay open for days.
void CountDayPlayed();
