// The social network: who the player is there, who his friends are, and the short messages they send each other. The settings
// choose one; without it there are no friends in the game, and no button mentions them.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

struct Person {
    std::string id, name;
    std::string photo{};  // its address
};

struct FriendMessage {
    std::string id;
    Person from;
    std::string data;  // what the sender's game wrote
};

class Friends {  // every answer comes later, between two steps
  public:
    virtual ~Friends() = default;
    virtual void LogIn(std::function<void(std::optional<Person>)> answer) = 0;  // none: the player did not want to
    virtual void List(std::function<void(std::vector<Person>)> answer) = 0;
    virtual void Send(const std::vector<std::string>& to, const std::string& title,
                      const std::string& message, const std::string& data,
                      std::function<void(std::vector<std::string> delivered)> answer) = 0;
    virtual void Inbox(std::function<void(std::optional<std::vector<FriendMessage>>)> answer) = 0;
    virtual void Delete(const std::string& message, std::function<void(bool done)> answer) = 0;
};

std::unique_ptr<Friends>& TheFriends();  // none unless the settings name one
