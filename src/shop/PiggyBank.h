// The piggy bank: every win adds gems to it, and the player can buy them for money once there are enough. It
// expires after some days, and a new one begins with the next restaurant.
#pragma once

namespace PiggyBank {
int Gems();
bool IsRunning();    // from its start until it is bought or expires
int SecondsLeft();   // 0 when it has expired
bool CanBeBought();  // it is full enough, and was neither bought nor has expired

void Update();  // called regularly by the map; starts a piggy bank if one is due, and ends it when its time is up
void RecordWin();  // adds gems and stores how many in GameSetting.GemCollectPiggy
}  // namespace PiggyBank
