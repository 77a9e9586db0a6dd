// Counts what the player does for achievements, such as serving dishes and getting likes.
#pragma once

// Adds to the count of an achievement. `type` is its number in content/balance/awards.txt.
void AddScoreAchiment(int type, int count = 1);
