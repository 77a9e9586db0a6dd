// A push message from the developers that the player opened: it may bring coins or gems, or lead to a screen on the map.
#pragma once
#include <string_view>

#include "platform/base/Json.h"

void HandlePushMessage(const Json& data);

inline std::string_view pushMessageScreen;  // "shop" or "upgrade"; empty once the map has opened it
