#include "state/FreeSpin.h"

#include "platform/store/KeyValueStore.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

namespace {
constexpr const char* FirstOfDay = "FreeSpin";
}

bool IsSpinFree() {
    RenewFreeSpin();
    return !Store().HasKey(FirstOfDay);
}

void NoteSpin() {
    if (IsSpinFree()) UserDataUtils::SetString(FirstOfDay, Now().Text());
}

void RenewFreeSpin() {
    auto spin = StoredTime(FirstOfDay);
    if (!spin || (spin->DayOfYear() == Now().DayOfYear() && Now() - *spin < 86400)) return;
    UserDataUtils::DeleteKey(FirstOfDay);
    Store().DeleteKey("Auto_show_comingsoon");
}
