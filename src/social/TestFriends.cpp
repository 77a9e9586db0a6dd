/*
 * Plays a social network without contacting one. Its people come from friends.json, which is read
 * again for each lookup, and its messages from two places: an inbox in this device's storage for
 * what invented friends send, and the local server's database for what testers send each other.
 * SendMessage picks one of the two for each recipient, ReadInbox merges them, and DeleteMessage
 * tries the inbox first. TestFriends itself has no fields, so whatever must last is in storage or
 * in that database.
 */
#include "social/TestFriends.h"

#include <algorithm>
#include <cstdint>
#include <functional>
#include <iterator>
#include <memory>
#include <optional>
#include <utility>

#include "platform/base/Calendar.h"
#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/device/Settings.h"
#include "platform/net/HttpClient.h"
#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
#include "social/TestLogin.h"
#include "social/TestServer.h"
#include "state/GameConstan.h"
#include "state/UserDataSyncTask.h"

namespace {
// Storage key of the player's inbox: {"day": 20605, "last": 3, "inbox": [{"id", "from", "type"}]}. `day` says when
// the daily messages were last added, in days since 1970, and `last` is the number of the newest message.
constexpr const char* InboxKey = "TestFriendsPost";
// The types of messages, as in HeartMail.
constexpr const char *SendHeart = "send_lives", *AskForHeart = "ask_lives";
constexpr const char* LoginChoices[] = {"ella", "noah", "lina", "joe"};  // friends that the player can log in as

class TestFriends : public SocialNetwork {
  public:
    void LogIn(std::function<void(std::optional<Person>)> callback) override {
        std::vector<Person> players;
        // Skips an id that friends.json lacks. TestLogin has four tiles, so a fifth choice would
        // stay invisible.
        for (const char* id : LoginChoices)
            if (auto person = Find(id)) players.push_back(*person);
        OpenPopup<TestLogin>("test-login")->Ask(std::move(players), std::move(callback));
    }

    bool IsLoggedIn() override { return true; }  // this login never expires

    void ListFriends(std::function<void(std::optional<std::vector<Person>>)> callback) override {
        RunLater([callback] {
            // The friend that the player logged in as.
            const std::string playerId = Storage().GetString(SocialIdKey);
            std::vector<Person> friends;
            for (auto& invented : LoadInventedFriends())
                if (invented.person.id != playerId) friends.push_back(invented.person);
            callback(friends);
        });
    }

    // The unnamed parameters are the title and the text, which invented friends don't need.
    void SendMessage(const std::vector<std::string>& recipientIds, const std::string&, const std::string&,
                     const std::string& data, std::function<void(std::vector<std::string>)> callback) override {
        // Only the type is taken from the data. ReadInbox builds new data from it for the
        // recipient.
        const std::string type = Json::Parse(data)["type"].Text();
        RunLater([=] {
            // Offline, the empty list reports that the message reached nobody.
            if (!GameConstan.HasInternet()) return callback({});
            for (auto& id : recipientIds) {
                // A recipient with an account on the local server gets the message there, where
                // their own game finds it. For the others, only a request has an effect: the heart
                // they return goes into this player's inbox. A heart sent to them is dropped, yet
                // their id is still reported below.
                if (LocalServer() && LocalServer()->Players().FindByName(id))
                    LocalServer()->Players().AddMessage(id, Storage().GetString(SocialIdKey), type);
                else if (type == AskForHeart)
                    AddMessage(id, SendHeart);  // an invented friend sends one at once
            }
            callback(recipientIds);
        });
    }

    void ReadInbox(std::function<void(std::optional<std::vector<FriendMessage>>)> callback) override {
        RunLater([callback] {
            // Must come before the inbox is read, or today's messages would appear only at the
            // next reading.
            AddDailyMessages();
            std::vector<FriendMessage> messages;
            Json::List inbox = Json::Parse(Storage().GetString(InboxKey))["inbox"].Items();
            // Extends only this copy of the list. The server's messages aren't stored in the
            // inbox, so DeleteMessage has to remove them on the server.
            if (LocalServer())
                std::ranges::copy(LocalServer()->Players().MessagesTo(Storage().GetString(SocialIdKey)),
                                  std::back_inserter(inbox));
            for (const Json& message : inbox)
                if (auto from = Find(message["from"].Text()))
                    messages.push_back(
                        {message["id"].Text(), *from,
                         Json(Json::Object{{"type", message["type"]}, {"userId", from->id}}).Serialize()});
            callback(messages);
        });
    }

    void DeleteMessage(const std::string& messageId, std::function<void(bool)> callback) override {
        RunLater([=] {
            Json mailbox = Json::Parse(Storage().GetString(InboxKey));
            Json::List inbox = mailbox["inbox"].Items();
            // The two sources can't be confused: inbox ids begin with "m", as in "m4", while the
            // server's ids are plain numbers.
            bool wasFound =
                std::erase_if(inbox, [&](const Json& entry) { return entry["id"].Text() == messageId; }) > 0;
            mailbox.Set("inbox", inbox);
            if (wasFound) Storage().SetString(InboxKey, mailbox.Serialize());
            // The server is asked only if the inbox didn't have the message. The result is false
            // if neither had it.
            callback(wasFound || (LocalServer() && LocalServer()->Players().DeleteMessage(messageId)));
        });
    }

  private:
    // Like a real network, calls back only after the caller has returned.
    static void RunLater(std::function<void()> action) { TheStage().AtStepEnd(std::move(action)); }

    static std::optional<Person> Find(const std::string& id) {
        for (auto& invented : LoadInventedFriends())
            if (invented.person.id == id) return invented.person;
        return {};
    }

    static void AddMessage(const std::string& senderId, const char* type) {
        Json mailbox = Json::Parse(Storage().GetString(InboxKey));
        // Counts on from the newest number rather than from the size of the inbox, so ids aren't
        // reused after a deletion: with `last` at 3, the next message is "m4" even if "m3" is
        // gone.
        int64_t last = mailbox["last"].Int() + 1;
        Json::List inbox = mailbox["inbox"].Items();
        inbox.emplace_back(Json::Object{{"id", "m" + std::to_string(last)}, {"from", senderId}, {"type", type}});
        mailbox.Set("last", last);
        mailbox.Set("inbox", inbox);
        Storage().SetString(InboxKey, mailbox.Serialize());
    }

    static void AddDailyMessages() {
        Json mailbox = Json::Parse(Storage().GetString(InboxKey));
        // Any other day counts as new, even an earlier one after the clock was set back. Days
        // without a reading aren't made up for.
        if (mailbox["day"].Int() == Now().DaysSince1970()) return;
        mailbox.Set("day", Now().DaysSince1970());
        // The day must be stored before the calls below. AddMessage reads the mailbox from storage
        // and writes it back, so storing this older copy afterwards would erase both messages.
        Storage().SetString(InboxKey, mailbox.Serialize());
        AddMessage("tom", SendHeart);
        AddMessage("amara", AskForHeart);
    }
};
}  // namespace

std::vector<InventedFriend> LoadInventedFriends() {
    std::string folder = TheSettings().webAddress + "/friends/";
    auto file = Http().LocalFile(folder + "friends.json");  // nullopt if the web host isn't a local folder
    std::vector<InventedFriend> friends;
    // The size before the insertion gives the ids 1, 2, 3 and so on, in the order of the file, so
    // moving an entry changes ids. TestPlayers gives its own players ids from 101, which leaves
    // room for 100 friends.
    for (const Json& entry : Json::Parse(file ? ReadFile(*file).value_or("") : "").Items())
        friends.push_back({.serverId = static_cast<int>(friends.size()) + 1,
                           .person = {entry["id"].Text(), entry["name"].Text(), folder + entry["photo"].Text()},
                           .bestLevel = entry["level"].Text()});
    return friends;
}

void UseTestFriends() { TheSocialNetwork() = std::make_unique<TestFriends>(); }
