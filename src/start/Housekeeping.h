// Updates the player's stored values when the program starts: counts the days played, renews the free spin and
// reads values into GameSetting.
#pragma once

void RunHousekeeping();
