/*
 * Books a guest's payment before emitting GuestPaid, so handlers see the updated totals.
 */
#include "level/ClickCoin.h"

#include "level/CustomerObject.h"
#include "state/GameSetting.h"
#include "state/LevelEvents.h"

REGISTER_COMPONENT(ClickCoin);

// For a table's second guest, who was never counted, the guest count stays unchanged.
void ClickCoin::Collect(int coins) {
    GameSetting.Current_Coins += coins;
    guest->RemoveFromGuestCount();
    Emit(LevelEvent::GuestPaid, {.detail = coins, .guest = guest.Get()});
}
