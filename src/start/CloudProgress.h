// The game that the server keeps for this player, once he chose it over the one on this device.
#pragma once

void UseCloudProgress();  // as the sync stored it; nothing changes if it cannot be read
