// The player in the social network: his login there, his friends and how far they have cooked. Without a network of friends
// (see platform/peers/Friends.h) he is never logged in.
#pragma once
#include <functional>

#include "app/OwedPrizes.h"
#include "platform/peers/Friends.h"
#include "social/BestLevel.h"
#include "state/Singleton.h"

struct InfoFriends {
    Person person;
    int number = 0;  // on the game server
    BestLevel best;
};

class MyFacebookUtil : public Singleton<MyFacebookUtil> {
  public:
    static bool IsLoginFB();
    static const char* ScreenOfFriends() { return IsLoginFB() ? "friends" : "friends-login"; }

    void DoLoginFB(std::function<void(bool done)> then);
    static bool IsLoginNew();  // nothing was shared with the game server by that name yet
    static void UndoLogin();   // while it is new: the device goes on with the game it had
    void DoGetFriendsInfo(std::function<void(bool answered)> then = {});  // those the game server knows
    void AddFriendsToServer();                                            // tells it whose scores he may see
    std::vector<InfoFriends> friends;

    // The first login brings a gift, once in each saved game. It stays noted until the next start: whoever closes the game too
    // early, or goes on with another one, gets it then, unless that game has had it.
    static bool OweLoginGift(OwedPrizes& gift);  // false if he has had it
    static void NoteLoginGift();
    static void PayNotedGift();
};
