// What a player owns by the time of a level: what tools/balance/tables.py reckons with.
#pragma once

void Equip(int restaurant, int level, int star);  // and has seen all lessons
