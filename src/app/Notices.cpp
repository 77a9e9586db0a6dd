/*
 * Keeps one stored on/off setting, which counts as on until first switched, and repeats each
 * change as a notification tag.
 */
#include "app/Notices.h"

#include "platform/peers/Notifications.h"
#include "platform/store/KeyValueStore.h"
#include "state/UserDataUtils.h"

namespace {
constexpr const char* Key = "OpenNotifi";
}

bool AreNoticesOn() { return Store().GetInt(Key, 1) != 0; }

void SwitchNotices() {
    bool on = !AreNoticesOn();
    UserDataUtils::SetInt(Key, on ? 1 : 0);
    TheNotifications()->SetTag("User", on ? "ON" : "OFF");
}
