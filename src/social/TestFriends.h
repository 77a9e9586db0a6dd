// A social network of invented friends, for testers and tests. They send a heart when asked for one, and once a day some of
// them write by themselves.
#pragma once
#include "platform/services/Friends.h"

struct InventedFriend {
    int number;  // on the game server
    Person person;
    std::string level;  // "L83-2"
};
std::vector<InventedFriend> InventedFriends();  // from content/webhost/friends

void UseTestFriends();
