// Hearts between friends: the player can send one to each friend and ask each for one, once a day, and answers
// what is in the inbox. A heart from the inbox is added only after its message has been deleted there, so
// repeated taps can't collect it twice.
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
    static bool CanSendTo(const std::string& friendId, bool isRequest);  // once a day for each friend
    void SendTo(const std::vector<std::string>& friendIds, bool isRequest,
                std::function<void()> onDelivered = {});

    void Load();
    std::vector<HeartMessage> Messages() const;  // without those that are being answered
    int Count(bool gifts) const;                 // the number of gifts, or of requests

    void Accept(const std::string& giftId);
    void AcceptAll();                           // as many as the player has room for
    void Answer(const std::string& requestId);  // gives that friend a heart, even if they got one today
    void AnswerAll();

    std::function<void()> onChange;  // for the screen that shows the messages

  private:
    int FreeHeartSlots() const;
    void Answer(const std::vector<std::string>& requestIds, bool countsForToday);
    void Remove(const std::string& id, std::function<void()> onRemoved = {});
    void NotifyChange() const;

    std::vector<HeartMessage> messages;
    bool isSending = false;
    // Messages that are being answered or deleted. Gifts among them already take up room.
    std::set<std::string> pendingIds;
};
