#include "level/ClickCoin.h"

#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "state/GameSetting.h"
#include "state/LevelEvents.h"

REGISTER_COMPONENT(ClickCoin);

void ClickCoin::Open(int number) {
    id = number;
    if (!std::exchange(awaited, true))
        if (auto level = GameManage::Instance()) ++level->CountCoinsTip;
}

void ClickCoin::Close() {
    if (std::exchange(awaited, false))
        if (auto level = GameManage::Instance(); level && level->CountCoinsTip > 0) --level->CountCoinsTip;
}

void ClickCoin::OnDisable() { Close(); }

void ClickCoin::Pay(int coins) {
    if (!guest || std::exchange(isClick, true)) return;
    GameSetting.Current_Coins += coins;
    guest->CountOut();
    Close();
    Tell(LevelEvent::GuestPaid, {.detail = coins, .guest = guest.Get()});
}
