// A social network of invented friends, for testers and tests. These friends send a heart when asked for one. Once
// a day, when the player's inbox is read, one of them sends a heart and another asks for one.
#pragma once
#include "platform/services/SocialNetwork.h"

struct InventedFriend {
    int serverId;  // the player id on TestServer, unless a tester has logged in as this friend
    Person person;
    std::string bestLevel;  // "L" and a BestLevel, such as "L83-2"
};
std::vector<InventedFriend> LoadInventedFriends();  // none unless the web host is a local folder

void UseTestFriends();  // makes TheSocialNetwork() this network
