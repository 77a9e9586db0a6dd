// Gives the player the equipment that tools/balance/tables.py expects at a level, and marks all tutorials as seen.
#pragma once

void Equip(int restaurant, int level, int star);
