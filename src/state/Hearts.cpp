#include "state/Hearts.h"

#include "platform/storage/KeyValueStore.h"
#include "state/GameConstan.h"
#include "state/ImmortalHeart.h"
#include "state/UserDataUtils.h"

namespace {
constexpr int MaxHearts = GameConstan.maxHeart, SecondsPerHeart = GameConstan.timeCoutHeart;
constexpr const char* SinceKey = "TimeHeartBar";
}  // namespace

HeartClock HeartClock::At(DateTime now) const {
    if (hearts >= MaxHearts) return {MaxHearts, {}};
    DateTime start = waitingSince.value_or(now);
    int64_t returned = (now - start) / SecondsPerHeart;
    // All hearts also come back if the device's clock was set back.
    if (now < start || hearts + returned >= MaxHearts) return {MaxHearts, {}};
    return {hearts + static_cast<int>(returned), start + returned * SecondsPerHeart};
}

int HeartClock::SecondsToNext(DateTime now) const {
    return hearts >= MaxHearts
               ? 0
               : std::clamp(SecondsPerHeart - static_cast<int>(now - waitingSince.value_or(now)), 0,
                            SecondsPerHeart);
}

HeartClock RefillHeart() {
    // Doesn't use StoredTime(): it would replace a time in the future, but At() needs that to refill all hearts.
    HeartClock before{GameConstan.GetHeart(), DateTime::Parse(Storage().GetString(SinceKey))};
    HeartClock after = before.At(Now());
    if (after == before) return after;
    Storage().Batch([&] {
        if (after.hearts != before.hearts) GameConstan.AddHeart(after.hearts - before.hearts);
        if (after.waitingSince) UserDataUtils::SetString(SinceKey, after.waitingSince->ToString());
        else UserDataUtils::DeleteKey(SinceKey);
    });
    return after;
}

bool CanPlay() { return CheckImmortalHeart() || RefillHeart().hearts > 0; }

bool TakeHeart() {
    if (CheckImmortalHeart() || RefillHeart().hearts == 0) return false;
    Storage().Batch([] {
        GameConstan.AddHeart(-1);
        RefillHeart();  // starts the wait for the next heart, unless it is already running
    });
    return true;
}
