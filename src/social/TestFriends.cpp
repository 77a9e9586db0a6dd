#include "social/TestFriends.h"

#include "platform/base/Calendar.h"
#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/device/Settings.h"
#include "platform/net/HttpClient.h"
#include "platform/scene/Stage.h"
#include "platform/store/KeyValueStore.h"
#include "social/TestLogin.h"
#include "state/GameConstan.h"

namespace {
constexpr const char* Post = "TestFriendsPost";  // {"day": 20605, "last": 3, "inbox": [{"id", "from", "type"}]}
constexpr const char* WhoMayLogIn[] = {"ella", "noah", "lina", "joe"};

class TestFriends : public Friends {
  public:
    void LogIn(std::function<void(std::optional<Person>)> answer) override {
        std::vector<Person> players;
        for (const char* id : WhoMayLogIn)
            if (auto known = Find(id)) players.push_back(*known);
        OpenPopup<TestLogin>("test-login")->Ask(std::move(players), std::move(answer));
    }

    void List(std::function<void(std::vector<Person>)> answer) override {
        Later([answer] {
            std::vector<Person> others;
            for (auto& one : InventedFriends())
                if (one.person.id != Store().GetString("fb_id")) others.push_back(one.person);
            answer(others);
        });
    }

    void Send(const std::vector<std::string>& to, const std::string&, const std::string&,
              const std::string& data, std::function<void(std::vector<std::string>)> answer) override {
        bool asks = Json::Parse(data)["type"].Text() == "ask_lives";
        Later([=] {
            if (!GameConstan.HasInternet()) return answer({});
            if (asks)
                for (auto& id : to) Arrive(id, "send_lives");
            answer(to);
        });
    }

    void Inbox(std::function<void(std::optional<std::vector<FriendMessage>>)> answer) override {
        Later([answer] {
            WriteOfToday();
            std::vector<FriendMessage> messages;
            Json post = Json::Parse(Store().GetString(Post));
            for (const Json& one : post["inbox"].Items())
                if (auto from = Find(one["from"].Text()))
                    messages.push_back({one["id"].Text(), *from,
                                        Json(Json::Object{{"type", one["type"]}, {"userId", from->id}}).Write()});
            answer(messages);
        });
    }

    void Delete(const std::string& message, std::function<void(bool)> answer) override {
        Later([=] {
            Json post = Json::Parse(Store().GetString(Post));
            Json::List inbox = post["inbox"].Items();
            bool done = std::erase_if(inbox, [&](const Json& one) { return one["id"].Text() == message; }) > 0;
            post.Set("inbox", inbox);
            if (done) Store().SetString(Post, post.Write());
            answer(done);
        });
    }

  private:
    static void Later(std::function<void()> call) { TheStage().AtStepEnd(std::move(call)); }

    static std::optional<Person> Find(const std::string& id) {
        for (auto& one : InventedFriends())
            if (one.person.id == id) return one.person;
        return {};
    }

    static void Arrive(const std::string& from, const char* type) {
        Json post = Json::Parse(Store().GetString(Post));
        int64_t last = post["last"].Int() + 1;
        Json::List inbox = post["inbox"].Items();
        inbox.emplace_back(Json::Object{{"id", "m" + std::to_string(last)}, {"from", from}, {"type", type}});
        post.Set("last", last);
        post.Set("inbox", inbox);
        Store().SetString(Post, post.Write());
    }

    static void WriteOfToday() {
        Json post = Json::Parse(Store().GetString(Post));
        if (post["day"].Int() == Now().DayNumber()) return;
        post.Set("day", Now().DayNumber());
        Store().SetString(Post, post.Write());
        Arrive("tom", "send_lives");
        Arrive("amara", "ask_lives");
    }
};
}  // namespace

std::vector<InventedFriend> InventedFriends() {
    std::string folder = TheSettings().webAddress + "/friends/";
    auto file = Http().FileOf(folder + "friends.json");
    std::vector<InventedFriend> all;
    for (const Json& one : Json::Parse(file ? ReadFile(*file).value_or("") : "").Items())
        all.push_back({static_cast<int>(all.size()) + 1,
                       {one["id"].Text(), one["name"].Text(), folder + one["photo"].Text()},
                       one["level"].Text()});
    return all;
}

void UseTestFriends() { TheFriends() = std::make_unique<TestFriends>(); }
