// Reads times from local storage. The time of a past event can lie in the future if the device's clock has been set
// back since.
#pragma once
#include <optional>
#include <string>

#include "platform/base/Calendar.h"

// When a past event happened; nullopt if it never did. If the stored time is unreadable or in the future, this
// function replaces it with the current time, so that a wait starts again instead of lasting for ever.
std::optional<DateTime> StoredTime(const std::string& key);

// When something ends, such as a sale. A missing or unreadable time counts as long past.
DateTime StoredEndTime(const std::string& key);
int SecondsUntil(const std::string& key);  // until StoredEndTime(key); 0 if it has passed
