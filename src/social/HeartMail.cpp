/*
 * Keeps a copy of the player's inbox and sends, collects and answers hearts through the social
 * network. Load replaces the copy. Accept and the answering methods put a message's id in
 * pendingIds, which hides it from Messages() until the network's callback releases it. Callbacks
 * can arrive after this component is gone, so they store dates and add hearts first, and check
 * `self` before they touch members. NotifyChange then lets the screen redraw.
 */
#include "social/HeartMail.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "platform/base/Calendar.h"
#include "platform/base/Json.h"
#include "platform/storage/KeyValueStore.h"
#include "popups/UIPopup.h"
#include "state/AppHooks.h"
#include "state/CleanName.h"
#include "state/GameConstan.h"
#include "state/UserDataSyncTask.h"

REGISTER_COMPONENT(HeartMail);

namespace {
std::string Today() { return Now().ToString().substr(0, 10); }
// Hearts and requests have separate keys, "timesend_ella" and "timeask_ella", so sending Ella a
// heart doesn't stop the player from asking her for one on the same day.
std::string LastSentKey(const std::string& friendId, bool isRequest) {
    return (isRequest ? "timeask_" : "timesend_") + friendId;
}

// Callers decide whether this counts as today's heart or request (RecordSent). The messages call hearts "lives".
void Send(const std::vector<std::string>& friendIds, bool isRequest,
          std::function<void(std::vector<std::string> reachedFriendIds)> onSent) {
    // Load recognizes messages by these two type names, so both places have to change together.
    const Json data = Json::Object{{"type", isRequest ? "ask_lives" : "send_lives"},
                                   {"userId", Storage().GetString(SocialIdKey)}};
    TheSocialNetwork()->SendMessage(friendIds, isRequest ? "Ask for Lives!" : "Send for Lives!",
                                    GameConstan.NameGame, data.Serialize(), std::move(onSent));
}

void RecordSent(const std::vector<std::string>& friendIds, bool isRequest) {
    Storage().Batch([&] {
        for (auto& id : friendIds) Storage().SetString(LastSentKey(id, isRequest), Today());
    });
}
}  // namespace

// Compares dates, not elapsed hours: after a heart at 23:59, the next one is possible at 00:00.
bool HeartMail::CanSendTo(const std::string& friendId, bool isRequest) {
    return Storage().GetString(LastSentKey(friendId, isRequest)) != Today();
}

void HeartMail::SendTo(const std::vector<std::string>& friendIds, bool isRequest,
                       std::function<void(bool isDelivered)> onSent) {
    if (friendIds.empty() || isSending || !TheSocialNetwork()) return;
    isSending = true;
    // Only friends who were reached are recorded. If one of two was reached, `onSent` gets true,
    // and the other friend can still be tried again today.
    auto onReply = [self = Ref(this), isRequest, onSent = std::move(onSent)](const auto& reachedFriendIds) {
        RecordSent(reachedFriendIds, isRequest);
        if (reachedFriendIds.empty() && !GameConstan.HasInternet()) AppHooks.ShowNoInternet();
        else if (onSent) onSent(!reachedFriendIds.empty());
        if (!self) return;
        // Reset before NotifyChange, so that `onChange` may start the next SendTo. `onSent` has
        // run earlier, while a further SendTo was still ignored.
        self->isSending = false;
        self->NotifyChange();
        self->Load();
    };
    Send(friendIds, isRequest, std::move(onReply));
}

void HeartMail::Load() {
    if (!TheSocialNetwork()) return;
    const std::string playerId = Storage().GetString(SocialIdKey);
    if (playerId.empty()) {  // logged out
        messages.clear();
        return NotifyChange();
    }
    TheSocialNetwork()->ReadInbox([self = Ref(this),
                                   playerId](const std::optional<std::vector<FriendMessage>>& inbox) {
        // Keeps the old list if reading failed, and drops a reply that belongs to a player who has
        // logged out or changed in the meantime.
        if (!self || !inbox || Storage().GetString(SocialIdKey) != playerId) return;
        // pendingIds stays as it is, so a message that is still being deleted remains hidden even
        // if the new inbox contains it.
        self->messages.clear();
        for (const FriendMessage& message : *inbox) {
            std::string type = Json::Parse(message.data)["type"].Text();
            if (message.id.empty() || message.from.id.empty() || (type != "send_lives" && type != "ask_lives"))
                continue;
            self->messages.push_back({message.id,
                                      {message.from.id, CleanNameOrChef(message.from.name), message.from.photo},
                                      type == "send_lives"});
        }
        // false sorts before true, and a stable sort keeps the inbox order within each group: gift
        // A, request B, gift C become B, A, C.
        std::ranges::stable_sort(self->messages, {}, &HeartMessage::isGift);  // requests first, then gifts
        self->NotifyChange();
    });
}

// Returns a copy, so callers can loop over it while Accept or Remove changes the members.
std::vector<HeartMessage> HeartMail::Messages() const {
    auto unanswered = messages;
    std::erase_if(unanswered, [this](auto& message) { return pendingIds.contains(message.id); });
    return unanswered;
}

int HeartMail::GiftCount() const {
    return static_cast<int>(std::ranges::count_if(Messages(), &HeartMessage::isGift));
}
int HeartMail::RequestCount() const { return static_cast<int>(Messages().size()) - GiftCount(); }

// Counts in `messages`, because Messages() leaves out the pending gifts. With a maximum of 5, 3
// hearts and 1 pending gift, 1 slot is free.
int HeartMail::FreeHeartSlots() const {
    auto isPendingGift = [this](auto& message) { return message.isGift && pendingIds.contains(message.id); };
    return GameConstan.maxHeart - GameConstan.GetHeart() -
           static_cast<int>(std::ranges::count_if(messages, isPendingGift));
}

void HeartMail::Accept(const std::string& giftId) {
    if (pendingIds.contains(giftId)) return;
    if (FreeHeartSlots() <= 0) return void(OpenPopup("full-hearts"));
    Remove(giftId, [] {  // called after the message has been deleted, so that no gift counts twice
        GameConstan.AddHeart(1);
        AppHooks.RedrawTopBarMap();
    });
}

void HeartMail::AcceptAll() {
    if (GiftCount() > 0 && FreeHeartSlots() <= 0) return void(OpenPopup("full-hearts"));
    // Each Accept reserves a slot through pendingIds, so the next check already counts it. With 2
    // free slots and 4 gifts, the first 2 are taken and no popup interrupts the loop.
    for (auto& message : Messages())
        if (message.isGift && FreeHeartSlots() > 0) Accept(message.id);
}

// Unlike AnswerAll, this doesn't use up today's heart for the friend.
void HeartMail::Answer(const std::string& requestId) {
    AnswerRequests({requestId}, /*usesUpTodaysHeart=*/false);
}

void HeartMail::AnswerAll() {
    std::vector<std::string> requestIds;
    for (auto& message : Messages())
        if (!message.isGift) requestIds.push_back(message.id);
    AnswerRequests(requestIds, /*usesUpTodaysHeart=*/true);
}

// A friend with several requests gets one heart, and all the given requests from that friend are
// then removed. Requests that are already pending aren't in Messages(), so a second tap finds no
// friends and sends nothing.
void HeartMail::AnswerRequests(const std::vector<std::string>& requestIds, bool usesUpTodaysHeart) {
    std::vector<std::string> friendIds;
    for (auto& message : Messages())
        if (std::ranges::count(requestIds, message.id) && !std::ranges::count(friendIds, message.from.id))
            friendIds.push_back(message.from.id);
    if (friendIds.empty()) return;
    pendingIds.insert(requestIds.begin(), requestIds.end());
    NotifyChange();
    constexpr bool IsRequest = false;  // the answer is a heart
    Send(friendIds, IsRequest, [=, self = Ref(this)](const auto& reachedFriendIds) {
        if (usesUpTodaysHeart) RecordSent(reachedFriendIds, IsRequest);
        if (!self) return;
        // Must come before the loop, because Messages() skips pending ids and would find nothing
        // to remove. Remove marks the answered ones again; requests from friends who weren't
        // reached become visible for another try.
        for (auto& id : requestIds) self->pendingIds.erase(id);
        for (auto& message : self->Messages())
            if (std::ranges::count(requestIds, message.id) &&
                std::ranges::count(reachedFriendIds, message.from.id))
                self->Remove(message.id);
        self->NotifyChange();
    });
}

void HeartMail::Remove(const std::string& id, std::function<void()> onRemoved) {
    pendingIds.insert(id);
    NotifyChange();
    TheSocialNetwork()->DeleteMessage(id, [self = Ref(this), id, onRemoved](bool isDeleted) {
        // Runs even if this component is gone, since the message no longer exists and its heart
        // would be lost. The id is released only afterwards, so a gift's slot stays reserved until
        // its heart has been added.
        if (isDeleted && onRemoved) onRemoved();
        if (!self) return;
        self->pendingIds.erase(id);
        if (isDeleted) std::erase_if(self->messages, [&](auto& message) { return message.id == id; });
        self->NotifyChange();
    });
}

void HeartMail::NotifyChange() const {
    if (onChange) onChange();
}
