#include "state/Hearts.h"

#include "platform/store/KeyValueStore.h"
#include "state/GameConstan.h"
#include "state/ImmortalHeart.h"
#include "state/UserDataUtils.h"

namespace {
constexpr int Most = GameConstan.maxHeart, Takes = GameConstan.timeCoutHeart;
constexpr const char* Mark = "TimeHeartBar";
}  // namespace

HeartClock HeartClock::At(DateTime now) const {
    if (hearts >= Most) return {Most, {}};
    DateTime from = since.value_or(now);
    int64_t back = (now - from) / Takes;
    // Setting the device's clock back refills them, too.
    if (now < from || hearts + back >= Most) return {Most, {}};
    return {hearts + static_cast<int>(back), from + back * Takes};
}

int HeartClock::SecondsToNext(DateTime now) const {
    return hearts >= Most ? 0 : std::clamp(Takes - static_cast<int>(now - since.value_or(now)), 0, Takes);
}

HeartClock RefillHeart() {
    // Doesn't use StoredTime: a time in the future refills the hearts, and a missing one is written below.
    HeartClock before{GameConstan.GetHeart(), DateTime::Parse(Store().GetString(Mark))};
    HeartClock after = before.At(Now());
    if (after == before) return after;
    Store().Batch([&] {
        if (after.hearts != before.hearts) GameConstan.AddHeart(after.hearts - before.hearts);
        if (after.since) UserDataUtils::SetString(Mark, after.since->Text());
        else UserDataUtils::DeleteKey(Mark);
    });
    return after;
}

bool MayPlay() { return CheckImmortalHeart() || RefillHeart().hearts > 0; }

bool TakeHeart() {
    if (CheckImmortalHeart() || RefillHeart().hearts == 0) return false;
    Store().Batch([] {
        GameConstan.AddHeart(-1);
        RefillHeart();
    });
    return true;
}
