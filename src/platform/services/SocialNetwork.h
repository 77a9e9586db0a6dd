// Interface to the social network: the player's identity there, their friends, and the short messages that
// friends send each other. Settings::friends selects the network. Without one, the game hides everything
// about friends.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

struct Person {
    std::string id, name;
    std::string photo{};  // URL
};

struct FriendMessage {
    std::string id;
    Person from;
    std::string data;  // read by the recipient's game, not shown to the player
};

class SocialNetwork {  // callbacks are called later, between two updates of the game
  public:
    virtual ~SocialNetwork() = default;
    virtual void LogIn(std::function<void(std::optional<Person> player)> callback) = 0;  // nullopt if declined
    virtual bool IsLoggedIn() = 0;  // false once the login has expired
    // Passes nullopt if the friends can't be loaded.
    virtual void ListFriends(std::function<void(std::optional<std::vector<Person>> friends)> callback) = 0;
    virtual void SendMessage(const std::vector<std::string>& recipientIds, const std::string& title,
                             const std::string& message, const std::string& data,
                             std::function<void(std::vector<std::string> reachedRecipientIds)> callback) = 0;
    // Passes nullopt if the inbox cannot be read.
    virtual void ReadInbox(std::function<void(std::optional<std::vector<FriendMessage>>)> callback) = 0;
    virtual void DeleteMessage(const std::string& messageId, std::function<void(bool isDeleted)> callback) = 0;
};

std::unique_ptr<SocialNetwork>& TheSocialNetwork();  // null if the settings select no network
