// Reads times from local storage. They may be in the future if the device's clock was wrong at that time.
#pragma once
#include <optional>
#include <string>

#include "platform/base/Calendar.h"

// When something happened; nullopt if it never did. If the stored time is unreadable or in the future, stores and
// returns the current time, so that a wait starts again instead of lasting for ever.
std::optional<DateTime> StoredTime(const std::string& key);

// When something ends. An unreadable time counts as long past.
DateTime StoredEnd(const std::string& key);
int SecondsUntil(const std::string& key);  // 0 if the time has passed
