// The piggy bank: every win adds gems to it. The player can buy them once there are enough, and it expires after some days.
// The next one comes with the next restaurant.
#pragma once

namespace PiggyBank {
int Gems();
bool IsRunning();    // one has begun, and is neither bought nor expired
int SecondsLeft();   // 0 when it has expired
bool CanBeBought();  // it holds enough gems

void Update();  // called regularly by the map: begins a piggy bank if one is due, and ends it when its time is up
void RecordWin();  // GameSetting.GemCollectPiggy says how many gems it added
}  // namespace PiggyBank
