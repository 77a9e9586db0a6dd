#include "social/HeartMail.h"

#include "platform/base/Calendar.h"
#include "platform/base/Json.h"
#include "platform/storage/KeyValueStore.h"
#include "popups/UIPopup.h"
#include "state/AppHooks.h"
#include "state/CleanName.h"
#include "state/GameConstan.h"

REGISTER_COMPONENT(HeartMail);

namespace {
std::string Today() { return Now().Text().substr(0, 10); }
std::string LastSentKey(const std::string& to, bool isRequest) {
    return (isRequest ? "timeask_" : "timesend_") + to;
}

void Send(const std::vector<std::string>& to, bool isRequest,
          std::function<void(std::vector<std::string>)> onSent) {
    const Json data = Json::Object{{"type", isRequest ? "ask_lives" : "send_lives"},
                                   {"userId", Storage().GetString("fb_id")}};
    TheFriends()->Send(to, isRequest ? "Ask for Lives!" : "Send for Lives!", GameConstan.NameGame,
                       data.Write(), std::move(onSent));
}

void RecordSent(const std::vector<std::string>& delivered, bool isRequest) {
    Storage().Batch([&] {
        for (auto& id : delivered) Storage().SetString(LastSentKey(id, isRequest), Today());
    });
}
}  // namespace

bool HeartMail::CanSendTo(const std::string& to, bool isRequest) {
    return Storage().GetString(LastSentKey(to, isRequest)) != Today();
}

void HeartMail::SendTo(const std::vector<std::string>& to, bool isRequest, std::function<void()> onDelivered) {
    if (to.empty() || isSending || !TheFriends()) return;
    isSending = true;
    auto onSent = [self = Ref(this), isRequest, onDelivered = std::move(onDelivered)](const auto& delivered) {
        RecordSent(delivered, isRequest);
        if (!delivered.empty() && onDelivered) onDelivered();
        if (delivered.empty() && !GameConstan.HasInternet()) AppHooks.ShowNoInternet();
        if (!self) return;
        self->isSending = false;
        self->NotifyChange();
        self->Load();
    };
    Send(to, isRequest, std::move(onSent));
}

void HeartMail::Load() {
    if (!TheFriends()) return;
    const std::string player = Storage().GetString("fb_id");
    if (player.empty()) return messages.clear(), NotifyChange();  // the player has undone the login
    TheFriends()->Inbox([self = Ref(this), player](const std::optional<std::vector<FriendMessage>>& inbox) {
        if (!self || !inbox || Storage().GetString("fb_id") != player) return;
        self->messages.clear();
        for (const FriendMessage& message : *inbox) {
            std::string type = Json::Parse(message.data)["type"].Text();
            if (message.id.empty() || message.from.id.empty() || (type != "send_lives" && type != "ask_lives"))
                continue;
            self->messages.push_back({message.id,
                                      {message.from.id, CleanName(message.from.name), message.from.photo},
                                      type == "send_lives"});
        }
        self->NotifyChange();
    });
}

std::vector<HeartMessage> HeartMail::Messages() const {
    auto unanswered = messages;
    std::erase_if(unanswered, [this](auto& one) { return pending.contains(one.id); });
    return unanswered;
}

int HeartMail::Count(bool gifts) const {
    return static_cast<int>(std::ranges::count(Messages(), gifts, &HeartMessage::isGift));
}

int HeartMail::FreeHeartSlots() const {
    auto isPendingGift = [this](auto& one) { return one.isGift && pending.contains(one.id); };
    return GameConstan.maxHeart - GameConstan.GetHeart() -
           static_cast<int>(std::ranges::count_if(messages, isPendingGift));
}

void HeartMail::Accept(const std::string& gift) {
    if (pending.contains(gift)) return;
    if (FreeHeartSlots() <= 0) return void(OpenPopup("full-hearts"));
    Remove(gift, [] {
        GameConstan.AddHeart(1);
        AppHooks.RedrawTopBarMap();
    });
}

void HeartMail::AcceptAll() {
    if (Count(true) > 0 && FreeHeartSlots() <= 0) return void(OpenPopup("full-hearts"));
    for (auto& one : Messages())
        if (one.isGift && FreeHeartSlots() > 0) Accept(one.id);
}

void HeartMail::Answer(const std::string& request) { Answer(std::vector{request}, false); }

void HeartMail::AnswerAll() {
    std::vector<std::string> requests;
    for (auto& one : Messages())
        if (!one.isGift) requests.push_back(one.id);
    Answer(requests, true);
}

void HeartMail::Answer(const std::vector<std::string>& requests, bool countsForToday) {
    std::vector<std::string> to;
    for (auto& message : Messages())
        if (std::ranges::count(requests, message.id) && !std::ranges::count(to, message.from.id))
            to.push_back(message.from.id);
    if (to.empty()) return;
    pending.insert(requests.begin(), requests.end());
    NotifyChange();
    Send(to, false, [=, self = Ref(this)](const auto& delivered) {
        if (countsForToday) RecordSent(delivered, false);
        if (!self) return;
        for (auto& id : requests) self->pending.erase(id);
        for (auto& message : self->Messages())
            if (std::ranges::count(requests, message.id) && std::ranges::count(delivered, message.from.id))
                self->Remove(message.id);
        self->NotifyChange();
    });
}

void HeartMail::Remove(const std::string& id, std::function<void()> then) {
    pending.insert(id);
    NotifyChange();
    TheFriends()->Delete(id, [self = Ref(this), id, then](bool done) {
        if (done && then) then();
        if (!self) return;
        self->pending.erase(id);
        if (done) std::erase_if(self->messages, [&](auto& message) { return message.id == id; });
        self->NotifyChange();
    });
}

void HeartMail::NotifyChange() const {
    if (onChange) onChange();
}
