// The social network: the player's identity there, his friends, and the short messages they send each other.
// The settings select the network. Without one the game has no friends and shows no buttons for them.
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
    std::string data;  // written by the sender's game
};

class Friends {  // callbacks run later, between two steps
  public:
    virtual ~Friends() = default;
    virtual void LogIn(std::function<void(std::optional<Person>)> callback) = 0;  // nullopt if declined
    virtual void List(std::function<void(std::vector<Person>)> callback) = 0;
    virtual void Send(const std::vector<std::string>& to, const std::string& title,
                      const std::string& message, const std::string& data,
                      std::function<void(std::vector<std::string> delivered)> callback) = 0;
    virtual void Inbox(std::function<void(std::optional<std::vector<FriendMessage>>)> callback) = 0;
    virtual void Delete(const std::string& message, std::function<void(bool done)> callback) = 0;
};

std::unique_ptr<Friends>& TheFriends();  // null unless the settings name one
