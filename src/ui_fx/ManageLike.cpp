/*
 * In levels of type 3, flies a heart to the top bar, and plays the sound and updates the progress
 * when it lands.
 */
#include "ui_fx/ManageLike.h"

#include "app/AudioManage.h"
#include "level_ui/TopBar.h"
#include "state/GameSetting.h"
#include "ui_fx/Flight.h"

void FlyLike(int, Vec2 from) {
    auto bar = TopBar::instance();
    if (GameSetting.Type_Level != 3 || !bar) return;
    auto arrived = [] {
        AudioManage::PlaySlot(SoundList::SoundGamePlay1, 30);
        // Looked up again, because the bar may have gone during the flight.
        if (auto counter = TopBar::instance()) counter->updateProgress();
    };
    Fly({"screens/parts/heart", 1, from + Vec2{0, 200}, Ref<Node>(bar->iconCoins()), 0.9f, 1, arrived});
}
