// The player's account in the social network: the login, the friends and how far they have got. "Facebook" and
// "FB" in names mean whichever network the settings select (see platform/services/SocialNetwork.h). Without one, the
// player is never logged in.
#pragma once
#include <functional>
#include <vector>

#include "app/PendingRewards.h"
#include "platform/services/SocialNetwork.h"
#include "social/BestLevel.h"
#include "state/Singleton.h"

struct InfoFriends {
    Person person;
    int serverId = 0;  // the friend's player id on the game server
    BestLevel bestLevel;
};

class MyFacebookUtil : public Singleton<MyFacebookUtil> {
  public:
    static bool IsLoginFB();
    static const char* FriendsPopupName() { return IsLoginFB() ? "friends" : "friends-login"; }

    void DoLoginFB(std::function<void(bool succeeded)> callback);
    void RenewLogin();              // asks the player to log in again if the login has expired
    static bool IsLoginUnsynced();  // no sync with the game server since the login, so it can still be undone
    static void UndoLogin();        // the device continues with its previous game
    // Loads the friends that the game server knows into `friends`. If the player isn't logged in, `callback` is
    // never called.
    void DoGetFriendsInfo(std::function<void(bool loaded)> callback = {});
    void AddFriendsToServer();  // tells the game server who the player's friends are
    std::vector<InfoFriends> friends;

    // The first login brings a gift, once per saved game. The login marks the gift as due. If the player closes the
    // game early or switches to another saved game before getting it, the next start grants it.
    static constexpr const char* GiftTakenKey = "RewardLoginFB";  // stored key
    static void MarkLoginGiftDue();
    static bool AddLoginGift(PendingRewards& gift);  // returns false if this saved game has already had the gift
    static void GrantDueLoginGift();                 // called at each start

  private:
    using OnFriendsListed = std::function<void(const std::vector<Person>& people)>;
    void ListFriends(OnFriendsListed callback);
    void RequestFriends();  // if the network can't list the friends, tries again until it can
    std::vector<OnFriendsListed> waitingForFriends;
};
