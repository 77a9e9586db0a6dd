/*
 * Turns an amount of coins into three to eight flying pictures: 40 coins give 2 + 40 / 8 = 7.
 */
#include "ui_fx/CoinsEffect.h"

#include "app/AudioManage.h"
#include "level_ui/TopBar.h"
#include "ui_fx/Flight.h"

void FlyCoins(int, int coins, Vec2 from) {
    auto bar = TopBar::instance();
    AudioManage::PlaySlot(SoundList::SoundGamePlay1, 27);
    Fly({"screens/parts/coin", std::clamp(2 + coins / 8, 3, 8), from,
         bar ? Ref<Node>(bar->iconCoins()) : Ref<Node>()});
}
