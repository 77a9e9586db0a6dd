// Counts what the player does for achievements, such as serving dishes and getting likes.
#pragma once

// Adds to the count of an achievement, given by its number in content/balance/awards.txt.
void AddScoreAchiment(int achievement, int count = 1);
