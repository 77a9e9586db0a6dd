// Counts what achievements are given for, from the first level on: served dishes, guests, likes.
#pragma once

void AddScoreAchiment(int type, int number = 1);  // numbered as in awards.txt
