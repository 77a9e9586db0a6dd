// The piggy bank: every win feeds it, the player can buy what is in it from a least amount on, and after some days it goes.
// The next one comes with the next restaurant.
#pragma once

namespace PiggyBank {
int Gems();
bool IsRunning();    // there is one, neither bought nor over
int SecondsLeft();   // 0 when it is over
bool CanBeBought();  // there is enough in it

void KeepTime();  // the map calls it again and again: begins one if there may be one, ends it when its time is over
void RecordWin();  // in GameSetting stands what it was fed
}  // namespace PiggyBank
