// Reads times from the store. The device's clock may have been wrong when they were written.
#pragma once
#include <optional>
#include <string>

#include "platform/base/Calendar.h"

// When something happened; nullopt if it never did. An unreadable time or one in the future counts as now, and now is
// stored, so that a wait starts again instead of lasting for ever.
std::optional<DateTime> StoredTime(const std::string& key);

// When something ends, which can be in the future. An unreadable time counts as over.
DateTime StoredEnd(const std::string& key);
int SecondsToEnd(const std::string& key);  // 0 when it is over
