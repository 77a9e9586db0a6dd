#include "app/NotificationSwitch.h"

#include "platform/services/Notifications.h"
#include "platform/storage/KeyValueStore.h"
#include "state/UserDataUtils.h"

namespace {
constexpr const char* SettingKey = "OpenNotifi";
}

bool AreNotificationsOn() { return Storage().GetInt(SettingKey, 1) != 0; }

void ToggleNotifications() {
    bool on = !AreNotificationsOn();
    UserDataUtils::SetInt(SettingKey, on ? 1 : 0);
    // With this tag, the developers can leave out players who don't want push messages.
    TheNotifications()->SetTag("User", on ? "ON" : "OFF");
}
