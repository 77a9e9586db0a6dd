// Hearts between friends: sending them and asking for them, once a day per friend, and the inbox. A heart from the inbox
// counts only once its message is deleted there, so repeated taps can't collect it twice.
#pragma once
#include <functional>
#include <set>

#include "platform/services/Friends.h"
#include "state/Singleton.h"

struct HeartMessage {
    std::string id;
    Person from;
    bool isGift;  // otherwise the friend asks for a heart
};

class HeartMail : public Singleton<HeartMail> {
  public:
    static bool CanSendTo(const std::string& to, bool isRequest);  // once a day for each friend
    void SendTo(const std::vector<std::string>& to, bool isRequest, std::function<void()> onDelivered = {});

    void Load();
    std::vector<HeartMessage> Messages() const;  // without those that are being answered
    int Count(bool gifts) const;

    void Accept(const std::string& gift);
    void AcceptAll();                         // as many as there is room for
    void Answer(const std::string& request);  // gives that friend a heart, even if they got one today
    void AnswerAll();

    std::function<void()> onChange;  // for the screen that shows the messages

  private:
    int FreeHeartSlots() const;
    void Answer(const std::vector<std::string>& requests, bool countsForToday);
    void Remove(const std::string& id, std::function<void()> then = {});
    void NotifyChange() const;

    std::vector<HeartMessage> messages;
    bool isSending = false;
    std::set<std::string> pending;  // ids of messages being answered or deleted; gifts among them already take up room
};
