/*
 * Sends hearts and requests to friends and works through the ones they sent, using a local copy of
 * the inbox. A message that is being answered or deleted has its id in underWay; it is then
 * missing from Messages(), and a gift among them takes up room. The network's callbacks release
 * the ids and report through Changed(). What must outlast this component, the stored dates and
 * added hearts, is handled before the check of `self`.
 */
#include "social/HeartPost.h"

#include "platform/base/Calendar.h"
#include "platform/base/Json.h"
#include "platform/store/KeyValueStore.h"
#include "popups/UIPopup.h"
#include "state/CleanName.h"
#include "state/GameConstan.h"
#include "state/Outside.h"

REGISTER_COMPONENT(HeartPost);

namespace {
std::string Today() { return Now().Text().substr(0, 10); }
// Gives each friend one key per direction, such as "timeask_ella" and "timesend_ella". MayWrite
// compares the date stored there with today's.
std::string Stamp(const std::string& to, bool asks) { return (asks ? "timeask_" : "timesend_") + to; }

void Send(const std::vector<std::string>& to, bool asks, std::function<void(std::vector<std::string>)> answer) {
    const Json data =
        Json::Object{{"type", asks ? "ask_lives" : "send_lives"}, {"userId", Store().GetString("fb_id")}};
    TheFriends()->Send(to, asks ? "Ask for Lives!" : "Send for Lives!", GameConstan.NameGame, data.Write(),
                       std::move(answer));
}

// Gets only the friends who were reached, so a failed delivery leaves today's chance open.
void NoteToday(const std::vector<std::string>& delivered, bool asks) {
    Store().Batch([&] {
        for (auto& id : delivered) Store().SetString(Stamp(id, asks), Today());
    });
}
}  // namespace

bool HeartPost::MayWrite(const std::string& to, bool asks) {
    return Store().GetString(Stamp(to, asks)) != Today();
}

// `arrived` is called only if at least one friend was reached. An empty list, a missing network or
// a Write that is still running ends the call without it.
void HeartPost::Write(const std::vector<std::string>& to, bool asks, std::function<void()> arrived) {
    if (to.empty() || isWriting || !TheFriends()) return;
    isWriting = true;
    auto answer = [self = Ref(this), asks, arrived = std::move(arrived)](const auto& delivered) {
        NoteToday(delivered, asks);
        if (!delivered.empty() && arrived) arrived();
        if (delivered.empty() && !GameConstan.HasInternet()) Outside.ShowNoInternet();
        if (!self) return;
        // Cleared before Changed(), so that a listener can already write again.
        self->isWriting = false;
        self->Changed();
        self->Load();
    };
    Send(to, asks, std::move(answer));
}

void HeartPost::Load() {
    if (!TheFriends()) return;
    const std::string player = Store().GetString("fb_id");
    // The list is emptied before Changed() runs, so the listener no longer sees the former
    // player's messages.
    if (player.empty()) return messages.clear(), Changed();  // the player has undone the login
    TheFriends()->Inbox([self = Ref(this), player](const std::optional<std::vector<FriendMessage>>& inbox) {
        // The login may have changed while the inbox was being read; the messages then belong to
        // someone else. A failed read leaves the list untouched.
        if (!self || !inbox || Store().GetString("fb_id") != player) return;
        self->messages.clear();
        for (const FriendMessage& one : *inbox) {
            std::string type = Json::Parse(one.data)["type"].Text();
            // A message without an id couldn't be deleted later, and one without a sender couldn't
            // be answered.
            if (one.id.empty() || one.from.id.empty() || (type != "send_lives" && type != "ask_lives"))
                continue;
            self->messages.push_back(
                {one.id, {one.from.id, CleanName(one.from.name), one.from.photo}, type == "send_lives"});
        }
        self->Changed();
    });
}

std::vector<HeartMessage> HeartPost::Messages() const {
    auto open = messages;
    std::erase_if(open, [this](auto& one) { return underWay.contains(one.id); });
    return open;
}

int HeartPost::Count(bool gifts) const {
    return static_cast<int>(std::ranges::count(Messages(), gifts, &HeartMessage::isGift));
}

// Goes through `messages` because Messages() hides the gifts that count here. If the maximum is 5
// and the player has 4 hearts, one gift under way brings the room to 0.
int HeartPost::Room() const {
    auto isOnItsWay = [this](auto& one) { return one.isGift && underWay.contains(one.id); };
    return GameConstan.maxHeart - GameConstan.GetHeart() -
           static_cast<int>(std::ranges::count_if(messages, isOnItsWay));
}

void HeartPost::Accept(const std::string& gift) {
    if (underWay.contains(gift)) return;
    if (Room() <= 0) return void(OpenPopup("full-hearts"));
    Remove(gift, [] {
        GameConstan.AddHeart(1);
        Outside.RedrawTopBarMap();
    });
}

void HeartPost::AcceptAll() {
    // Shows the popup once if there is no room at all. Otherwise the loop stops accepting when the
    // room runs out, without a popup.
    if (Count(true) > 0 && Room() <= 0) return void(OpenPopup("full-hearts"));
    for (auto& one : Messages())
        if (one.isGift && Room() > 0) Accept(one.id);
}

void HeartPost::Answer(const std::string& ask) { Answer(std::vector{ask}, false); }

void HeartPost::AnswerAll() {
    std::vector<std::string> asks;
    for (auto& one : Messages())
        if (!one.isGift) asks.push_back(one.id);
    Answer(asks, true);
}

// Two requests from one friend lead to one heart, but both are removed once it is delivered.
// `countsForToday` decides whether that heart also blocks MayWrite for the rest of the day.
void HeartPost::Answer(const std::vector<std::string>& asks, bool countsForToday) {
    std::vector<std::string> to;
    for (auto& one : Messages())
        if (std::ranges::count(asks, one.id) && !std::ranges::count(to, one.from.id))
            to.push_back(one.from.id);
    if (to.empty()) return;
    // Marked before sending, so that a second tap on the same request finds nobody to send to.
    underWay.insert(asks.begin(), asks.end());
    Changed();
    Send(to, false, [=, self = Ref(this)](const auto& delivered) {
        if (countsForToday) NoteToday(delivered, false);
        if (!self) return;
        // Released first, because the loop below reads Messages(), which omits ids that are under
        // way.
        for (auto& id : asks) self->underWay.erase(id);
        // Loops over a copy, since Remove can change the list. Requests whose sender wasn't
        // reached stay in the inbox.
        for (auto& one : self->Messages())
            if (std::ranges::count(asks, one.id) && std::ranges::count(delivered, one.from.id))
                self->Remove(one.id);
        self->Changed();
    });
}

void HeartPost::Remove(const std::string& message, std::function<void()> then) {
    underWay.insert(message);
    Changed();
    TheFriends()->Delete(message, [self = Ref(this), message, then](bool done) {
        // Called only after a successful deletion, so a gift whose deletion fails adds no heart;
        // it shows up again and can be accepted later.
        if (done && then) then();
        if (!self) return;
        self->underWay.erase(message);
        if (done) std::erase_if(self->messages, [&](auto& one) { return one.id == message; });
        self->Changed();
    });
}

void HeartPost::Changed() const {
    if (onChange) onChange();
}
