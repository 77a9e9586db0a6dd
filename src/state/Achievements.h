// Counts what earns achievements, from the first level on: served dishes, guests, likes.
#pragma once

void AddScoreAchiment(int type, int number = 1);  // `type` is numbered as in awards.txt
