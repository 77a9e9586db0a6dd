// Moments in the store, by their keys. The device's clock may have been wrong when they were written.
#pragma once
#include <optional>
#include <string>

#include "platform/base/Calendar.h"

// When something happened; none if it never did. What cannot be read or lies in the future counts as now, and is stored so:
// whatever waits for it waits once more and not for ever.
std::optional<DateTime> StoredTime(const std::string& key);

// When something ends, which may well be in the future. One that cannot be read is over.
DateTime StoredEnd(const std::string& key);
int SecondsToEnd(const std::string& key);  // 0 when it is over
