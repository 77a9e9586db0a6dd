// The player's account in the social network: the login, the friends and how far they have got. Without a social network
// (see platform/services/Friends.h) the player is never logged in.
#pragma once
#include <functional>

#include "app/PendingRewards.h"
#include "platform/services/Friends.h"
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
    static bool IsLoginNew();  // the game server hasn't synced anything under that name yet
    static void UndoLogin();   // only while it is new: the device goes on with its previous game
    void DoGetFriendsInfo(std::function<void(bool answered)> then = {});  // loads the friends that the game server knows
    void AddFriendsToServer();  // tells the server whose scores the player may see
    std::vector<InfoFriends> friends;

    // The first login brings a gift, once per saved game. It stays marked as due until the next start. If the player closes
    // the game too early or switches to another saved game, they get it then, unless that game has had it already.
    static bool AddLoginGift(PendingRewards& gift);  // false if the player has had it
    static void MarkLoginGiftDue();
    static void GrantDueGift();
};
