// A social network of invented friends, for testers and tests. These friends send a heart when asked for one. Once
// a day, one of them sends a heart and another asks for one.
#pragma once
#include "platform/services/SocialNetwork.h"

struct InventedFriend {
    int serverId;  // the player id on the game server
    Person person;
    std::string bestLevel;  // "L83-2": the second star of level 83, counted through all worlds
};
std::vector<InventedFriend> LoadInventedFriends();  // none unless the web host is a local folder

void UseTestFriends();  // makes TheSocialNetwork() this network
