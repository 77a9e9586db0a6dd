#include "level_ui/HeldHeart.h"

#include "level/GameManage.h"
#include "level_ui/TopBar.h"
#include "platform/store/KeyValueStore.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Hearts.h"
#include "state/LevelProgress.h"

void HoldHeartWhileHidden(bool hidden) {
    if (!hidden) {
        if (!std::exchange(GameSetting.isTruHeart, false)) return;
        return Store().Batch([] {
            GameConstan.AddHeart(1);
            Store().DeleteKey(HeartHeld);
        });
    }
    if (auto level = GameManage::Instance()) level->ShowWin();  // a won level ends here and costs no heart
    if (!TopBar::instance() || GameSetting.isGamewin || GameSetting.isGameLose || GameSetting.isTruHeart)
        return;
    const bool isNewPlayer = LevelProgress::NewestLevel(1) == 1;
    if (isNewPlayer) return;  // new players must not run out of hearts before they have won a level
    Store().Batch([] {
        GameSetting.isTruHeart = TakeHeart();
        if (GameSetting.isTruHeart) Store().SetInt(HeartHeld, 1);
    });
}
