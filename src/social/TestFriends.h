// A social network of invented friends, for testers and tests. They send a heart when asked for one. Once a day,
// one of them sends a heart and another asks for one.
#pragma once
#include "platform/services/Friends.h"

struct InventedFriend {
    int serverId;  // the player id on the game server
    Person person;
    std::string level;  // "L83-2"
};
std::vector<InventedFriend> InventedFriends();  // from content/webhost/friends

void UseTestFriends();
