// Updates the player's values when the title screen opens, such as the number of days played and the free spin.
#pragma once

void RunHousekeeping();
