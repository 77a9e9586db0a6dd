#include "state/FreeSpin.h"

#include "platform/storage/KeyValueStore.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

namespace {
// When today's free spin of the wheel of fortune was used. The key doesn't exist while that spin is still free.
constexpr const char* SpinTimeKey = "FreeSpin";
}

bool IsSpinFree() {
    RenewFreeSpin();
    return !Storage().HasKey(SpinTimeKey);
}

void MarkFreeSpinUsed() { UserDataUtils::SetString(SpinTimeKey, Now().ToString()); }

void RenewFreeSpin() {
    auto spinTime = StoredTime(SpinTimeKey);
    if (!spinTime || spinTime->DaysSince1970() == Now().DaysSince1970()) return;
    UserDataUtils::DeleteKey(SpinTimeKey);
    Storage().DeleteKey("Auto_show_comingsoon");  // written by other versions of the game that share this save
}
