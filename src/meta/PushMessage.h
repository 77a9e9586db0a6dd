// Handles a push message from the developers that the player has opened. It can bring coins or gems, or open a
// screen on the map.
#pragma once
#include <string_view>

#include "platform/base/Json.h"

void HandlePushMessage(const Json& data);

// The screen that the map should open because of a message: "shop" or "upgrade". The map then clears this variable.
inline std::string_view pushMessageScreen;
