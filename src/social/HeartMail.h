// Hearts between friends. Once a day, the player can send each friend a heart and ask each friend for one. The
// inbox contains the hearts and requests from friends. A heart from the inbox is added only after its message has
// been deleted there, so it can't be collected twice.
#pragma once
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "platform/services/SocialNetwork.h"
#include "state/Singleton.h"

struct HeartMessage {
    std::string id;
    Person from;
    bool isGift;  // otherwise the friend asks for a heart
};

class HeartMail : public Singleton<HeartMail> {
  public:
    // `isRequest` means to ask for a heart instead of sending one.
    static bool CanSendTo(const std::string& friendId, bool isRequest);  // false if it was done today
    // Callers check CanSendTo first. Does nothing while an earlier call is still sending. `isDelivered` is true if at
    // least one friend was reached. Without a connection, the player is told so instead, and `onSent` isn't called.
    void SendTo(const std::vector<std::string>& friendIds, bool isRequest,
                std::function<void(bool isDelivered)> onSent = {});

    void Load();                                 // fetches the inbox
    std::vector<HeartMessage> Messages() const;  // without those that are being answered or deleted
    int GiftCount() const;
    int RequestCount() const;

    void Accept(const std::string& giftId);
    void AcceptAll();  // as many gifts as the player has room for
    // These two send a heart to friends who asked for one, even if the player has already sent them one today.
    // AnswerAll uses up today's heart for these friends (see CanSendTo); Answer doesn't.
    void Answer(const std::string& requestId);
    void AnswerAll();

    std::function<void()> onChange;  // for the screen that shows the messages

  private:
    int FreeHeartSlots() const;
    void AnswerRequests(const std::vector<std::string>& requestIds, bool usesUpTodaysHeart);
    void Remove(const std::string& id, std::function<void()> onRemoved = {});
    void NotifyChange() const;

    std::vector<HeartMessage> messages;
    bool isSending = false;
    // Messages that are being answered or deleted. Gifts among them count as hearts that the player already has.
    std::set<std::string> pendingIds;
};
