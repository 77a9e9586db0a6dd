// The piggy bank: every win adds gems to it. The player can buy them once there are enough. It expires after
// some days, and a new one begins with the next restaurant.
#pragma once

namespace PiggyBank {
int Gems();
bool IsRunning();    // true from its first day until it is bought or expires
int SecondsLeft();   // 0 when it has expired
bool CanBeBought();  // it holds enough gems

void Update();  // called regularly by the map; starts a piggy bank if one is due, and ends it when its time is up
void RecordWin();  // adds gems; GameSetting.GemCollectPiggy then says how many
}  // namespace PiggyBank
