#include "state/Hearts.h"

#include <algorithm>
#include <cstdint>

#include "platform/storage/KeyValueStore.h"
#include "state/GameConstan.h"
#include "state/ImmortalHeart.h"
#include "state/UserDataUtils.h"

namespace {
constexpr int MaxHearts = GameConstan.maxHeart, SecondsPerHeart = GameConstan.timeCoutHeart;
constexpr const char* WaitingSinceKey = "TimeHeartBar";
}  // namespace

HeartClock HeartClock::At(DateTime now) const {
    if (hearts >= MaxHearts) return {MaxHearts, {}};
    DateTime start = waitingSince.value_or(now);
    int64_t regained = (now - start) / SecondsPerHeart;
    // All hearts also come back if the device's clock was set back.
    if (now < start || hearts + regained >= MaxHearts) return {MaxHearts, {}};
    return {hearts + static_cast<int>(regained), start + regained * SecondsPerHeart};
}

int HeartClock::SecondsToNext(DateTime now) const {
    return hearts >= MaxHearts
               ? 0
               : std::clamp(SecondsPerHeart - static_cast<int>(now - waitingSince.value_or(now)), 0,
                            SecondsPerHeart);
}

HeartClock AddRegeneratedHearts() {
    // Doesn't use StoredTime(), which never returns a time in the future. At() needs to see such a time: it shows that
    // the clock was set back.
    HeartClock before{GameConstan.GetHeart(), DateTime::Parse(Storage().GetString(WaitingSinceKey))};
    HeartClock after = before.At(Now());
    if (after == before) return after;
    Storage().Batch([&] {  // UserDataUtils writes to Storage(), too, and queues the change for the game server
        if (after.hearts != before.hearts) GameConstan.AddHeart(after.hearts - before.hearts);
        if (after.waitingSince) UserDataUtils::SetString(WaitingSinceKey, after.waitingSince->ToString());
        else UserDataUtils::DeleteKey(WaitingSinceKey);
    });
    return after;
}

// CheckImmortalHeart: hearts are unlimited at the moment, so a loss costs none.
bool CanPlay() { return CheckImmortalHeart() || AddRegeneratedHearts().hearts > 0; }

bool TakeHeart() {
    if (CheckImmortalHeart() || AddRegeneratedHearts().hearts == 0) return false;
    Storage().Batch([] {
        GameConstan.AddHeart(-1);
        AddRegeneratedHearts();  // starts the wait for the next heart, unless it is already running
    });
    return true;
}
