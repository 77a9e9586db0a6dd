/*
 * Takes hearts and gives them back after a waiting time, which is measured from a stored time
 * mark. Nothing runs in the background: a due heart is added only when RefillHeart is called.
 */
#include "worldmap/Hearts.h"

#include "platform/base/Calendar.h"
#include "platform/store/KeyValueStore.h"
#include "state/GameConstan.h"
#include "state/ImmortalHeart.h"
#include "state/UserDataUtils.h"

namespace {
constexpr const char* RefillMark = "TimeHeartBar";  // since when the next heart is on its way
}

bool TakeHeart() {
    bool taken = GameConstan.GetHeart() > 0 && !CheckImmortalHeart();
    Store().Batch([&] {
        if (taken) GameConstan.AddHeart(-1);
        // A mark that is already there stays, so losing another heart doesn't restart the wait.
        if (!Store().HasKey(RefillMark)) UserDataUtils::SetString(RefillMark, Now().Text());
    });
    return taken;
}

void RefillHeart() {
    if (GameConstan.GetHeart() > 0) return;
    // A missing or unreadable mark counts as now, so no heart is due yet.
    DateTime since = DateTime::Parse(Store().GetString(RefillMark)).value_or(Now());
    if (Now() - since < GameConstan.timeCoutHeart) return;
    Store().Batch([&] {
        GameConstan.AddHeart(1);
        // Moves on by one interval, not to now, so that extra waiting time still counts: after 2.5
        // intervals, 1.5 remain.
        UserDataUtils::SetString(RefillMark, (since + GameConstan.timeCoutHeart).Text());
    });
}

bool MayPlay() { return GameConstan.GetHeart() > 0 || CheckImmortalHeart(); }
