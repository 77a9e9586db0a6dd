// Updates the player's stored values when the program starts: counts days played, renews the free spin.
#pragma once

void RunHousekeeping();
