// Hearts between friends: sending and asking, each friend once a day, and the inbox. A heart from the inbox counts when its
// message is gone there, so it can't be taken twice however often it is tapped.
#pragma once
#include <functional>
#include <set>

#include "platform/peers/Friends.h"
#include "state/Singleton.h"

struct HeartMessage {
    std::string id;
    Person from;
    bool isGift;  // else somebody asks for a heart
};

class HeartPost : public Singleton<HeartPost> {
  public:
    static bool MayWrite(const std::string& to, bool asks);  // not yet today
    void Write(const std::vector<std::string>& to, bool asks, std::function<void()> arrived = {});

    void Load();
    std::vector<HeartMessage> Messages() const;  // without those that are being answered
    int Count(bool gifts) const;

    void Accept(const std::string& gift);
    void AcceptAll();                     // as many as there is room for
    void Answer(const std::string& ask);  // gives that friend a heart, whatever he was given today
    void AnswerAll();

    std::function<void()> onChange;  // for the screen that shows it

  private:
    int Room() const;
    void Answer(const std::vector<std::string>& asks, bool countsForToday);
    void Remove(const std::string& message, std::function<void()> then = {});
    void Changed() const;

    std::vector<HeartMessage> messages;
    bool isWriting = false;
    std::set<std::string> underWay;  // their numbers; hearts on the way take their place already
};
