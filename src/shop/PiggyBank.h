// The piggy bank: wins add gems to it until it is full, and the player can buy them for money once there are enough.
// It expires after some days. After it has been bought or has expired, the next one starts when the player
// wins the first level of any restaurant except the donut shop, even if they have won that level before.
#pragma once

namespace PiggyBank {
// Stored keys.
inline constexpr const char* EnabledKey = "OpenPiggy";  // whether it is offered, as last read from the web host
inline constexpr const char* EndedKey = "Buy_piggy_bank";  // exists once it has been bought or has expired
inline constexpr const char* MinOfferedKey = "Open_Piggy_min";  // the map has offered it at its minimum
inline constexpr const char* MaxOfferedKey = "Open_Piggy_max";  // and when it was full

int Gems();
bool IsRunning();    // from its start until it is bought or expires
int SecondsLeft();   // 0 when it has expired
bool CanBeBought();  // once it holds enough gems, until it is bought or expires

void Update();  // called regularly by the map; starts a piggy bank if one is due, and ends it when its time is up
void RecordWin();  // starts a piggy bank if one is due, then adds gems unless it is full
}  // namespace PiggyBank
