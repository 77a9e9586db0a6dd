/*
 * Replaces the progress on this device with the saved game stored under SYNC_DATA_CLOUD. If
 * UserDataSyncTask accepts it, GoTo derives the current world and the unlocked ones from
 * MAX_LEVEL.
 */
#include "start/CloudProgress.h"

#include "platform/base/Json.h"
#include "platform/store/KeyValueStore.h"
#include "start/Housekeeping.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "state/UserDataSyncTask.h"
#include "state/UserDataUtils.h"

namespace {
// "83-1": the best level, counted through all worlds, and its rank. All worlds before are done.
void GoTo(const std::string& maxLevel) {
    int level = static_cast<int>(Json(maxLevel.substr(0, maxLevel.find('-'))).Int());
    if (level <= 0) return;
    // If world 1 had 60 levels, 83 would store 60 for it, unlock world 2 and leave 23 there;
    // exactly 60 would stop in world 1.
    for (const World& world : Worlds) {
        std::string id = std::to_string(world.id);
        GameSetting.IDWorldMap = world.id;
        Store().SetInt("Levels" + id, std::min(level, world.levels));
        if (level <= world.levels || &world == std::end(Worlds) - 1) return;
        UserDataUtils::SetInt("CurentKey" + id, world.levels);
        UserDataUtils::SetString("UnlockWorld" + std::to_string(world.id + 1), "ok");
        level -= world.levels;
    }
}
}  // namespace

void UseCloudProgress() {
    Store().Batch([] {
        std::string save = Store().GetString("SYNC_DATA_CLOUD", "{}");
        int clearAllOldData = Store().GetInt("SYNC_DATA_CLOUD_DELKEY");
        // Both values are read first, because these keys are deleted even if the save is then
        // refused.
        for (const char* key :
             {"IS_NEED_CHOICE_SYNC", "SYNC_DATA_CLOUD", "SYNC_DATA_CLOUD_DELKEY", "SYNC_LAST_TIME_CLOUD"})
            UserDataUtils::DeleteKey(key);
        if (UserDataSyncTask.ForceUseDataFromServer(save, clearAllOldData))
            GoTo(Json::Parse(save)["MAX_LEVEL"].Text());
    });
    ReadWorld();
}
