#include "level_ui/HeldHeart.h"

#include <utility>

#include "app/ProcessLoading.h"
#include "level/GameManage.h"
#include "level_ui/TopBar.h"
#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
#include "social/WarningSynData.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Hearts.h"
#include "state/LevelProgress.h"

// GameSetting.isTruHeart is true while a heart is held, that is, taken until the game returns to the foreground. If
// the game is closed instead, HeldHeartKey stays stored, and the map tells the player that the heart is lost.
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
        level->ShowWinIfWon();  // if the level is already won, it ends now and costs no heart
    // The player has already paid for leaving, but the map isn't open yet. (A restart has reset isStartGame.)
    const bool isLeaving = ProcessLoading::IsLoading() && GameSetting.isStartGame;
    // The notice about another device's saved game has ended the level, through no fault of the player.
    const bool isInterrupted = static_cast<bool>(FindComponent<WarningSynData>());
    // The top bar exists only in levels.
    const bool isPlaying = TopBar::instance() && !isLeaving && !isInterrupted && !GameSetting.isGamewin &&
                           !GameSetting.isGameLose;
    if (!isPlaying || GameSetting.isTruHeart) return;
    const bool isNewPlayer = LevelProgress::CurrentLevel(/*world=*/1) == 1;
    if (isNewPlayer) return;  // nobody should run out of hearts before their first win
    Storage().Batch([] {
        GameSetting.isTruHeart = TakeHeart();  // false if hearts are unlimited or the player has none
        if (GameSetting.isTruHeart) Storage().SetInt(HeldHeartKey, 1);
    });
}
