// Counts what achievements are given for, from the first level on: served dishes, guests, likes.
#pragma once

void AddScoreAchiment(int type, int number = 1);  // kinds 1 to 34
