#include "state/FreeSpin.h"

#include "platform/storage/KeyValueStore.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

namespace {
constexpr const char* SpinTimeKey = "FreeSpin";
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
    if (!spin || (spin->DayOfYear() == Now().DayOfYear() && Now() - *spin < 86400)) return;
    UserDataUtils::DeleteKey(SpinTimeKey);
    Storage().DeleteKey("Auto_show_comingsoon");  // this version never writes it
}
