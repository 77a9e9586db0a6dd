// A social network of invented friends, for testers and tests. These friends send a heart when asked for one. Once
// a day, when the player's inbox is read, one of them sends a heart and another asks for one. If a tester has logged in
// as a friend, that friend answers nothing by themselves; the local game server keeps messages for the tester's game.
#pragma once
#include <string>
#include <vector>

#include "platform/services/SocialNetwork.h"

struct InventedFriend {
    int serverId;  // player id on TestServer, until a tester logs in as this friend and gets a new id
    Person person;
    std::string bestLevel;  // "L83-2" is the second star of level 83, counted through all worlds
};
// Reads the friends from the web host if that is a local folder. Otherwise there are none.
std::vector<InventedFriend> LoadInventedFriends();

void UseTestFriends();  // makes TheSocialNetwork() this network
