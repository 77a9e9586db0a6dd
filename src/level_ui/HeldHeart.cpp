#include "level_ui/HeldHeart.h"

#include "level/GameManage.h"
#include "level_ui/TopBar.h"
#include "platform/storage/KeyValueStore.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Hearts.h"
#include "state/LevelProgress.h"

// GameSetting.isTruHeart is true while a heart is held. If the game is closed meanwhile,
// HeldHeartKey stays stored and tells the map that the heart is lost.
void UpdateHeldHeart(bool isInBackground) {
    if (!isInBackground) {
        const bool isHeartHeld = std::exchange(GameSetting.isTruHeart, false);
        if (!isHeartHeld) return;
        return Storage().Batch([] {
            GameConstan.AddHeart(1);
            Storage().DeleteKey(HeldHeartKey);
        });
    }
    if (auto level = GameManage::Instance())
        level->ShowWin();  // if the level is already won, it ends now and costs no heart
    if (!TopBar::instance() || GameSetting.isGamewin || GameSetting.isGameLose || GameSetting.isTruHeart)
        return;
    const bool isNewPlayer = LevelProgress::CurrentLevel(/*world=*/1) == 1;
    if (isNewPlayer) return;  // nobody should run out of hearts before their first win
    Storage().Batch([] {
        GameSetting.isTruHeart = TakeHeart();
        if (GameSetting.isTruHeart) Storage().SetInt(HeldHeartKey, 1);
    });
}
