// Reads times from local storage. The time of a past event can lie in the future: the device's clock was ahead when
// the event happened, or it is behind now. Without a battery, for example, a clock is years behind until the network
// corrects it.
#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "platform/base/Calendar.h"

// When a past event happened; nullopt if it never did. If the stored time is unreadable or in the future, returns
// when the game first noticed this, so that a wait starts again instead of lasting for ever.
std::optional<DateTime> StoredTime(const std::string& key);

// How much longer something lasts, such as a sale, whose end is stored. Never more than `durationSeconds`, its full
// length; 0 if it is over, or if the stored time is missing or unreadable.
int SecondsUntilEnd(const std::string& key, int64_t durationSeconds);
