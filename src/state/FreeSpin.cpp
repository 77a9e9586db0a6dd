#include "state/FreeSpin.h"

#include "platform/storage/KeyValueStore.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

namespace {
constexpr const char* SpinTimeKey = "FreeSpin";  // when the free spin was used; no such key: it is still free
}

bool IsSpinFree() {
    RenewFreeSpin();
    return !Storage().HasKey(SpinTimeKey);
}

void MarkFreeSpinUsed() {
    if (IsSpinFree()) UserDataUtils::SetString(SpinTimeKey, Now().ToString());
}

void RenewFreeSpin() {
    auto spin = StoredTime(SpinTimeKey);
    // The 86400 seconds rule out the same day of an earlier year.
    if (!spin || (spin->DayOfYear() == Now().DayOfYear() && Now() - *spin < 86400)) return;
    UserDataUtils::DeleteKey(SpinTimeKey);
    Storage().DeleteKey("Auto_show_comingsoon");  // only other versions of the game write this key
}
