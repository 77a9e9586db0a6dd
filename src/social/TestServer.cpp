#include "social/TestServer.h"

#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "social/TestFriends.h"

namespace {
constexpr std::string_view Root = "/api2/", FileKind = "file://";

Json Reply(int status, const Json& data) {
    return Json::Object{{"status", std::to_string(status)}, {"data", data.Write()}};
}

// A write is accepted if the device knows the current stamp. The device that wrote last may also send the stamp before, if
// only the last response was lost, or a later one, if a power cut lost its last writes here.
bool Knows(const TestPlayer& player, const HttpServer::Question& question) {
    const std::string& brings = question["sync_last_time"];
    return player.stamp == brings ||
           (player.writer == question["device_id"] &&
            (player.before == brings || player.NumberOf(brings) > player.NumberOf(player.stamp)));
}
}  // namespace

TestServer::TestServer(std::filesystem::path keepsIn)
    : folder(std::move(keepsIn)),
      http([this](const HttpServer::Question& question) { return Answer(question); }) {}

TestPlayers& TestServer::Players() {
    if (!players) players = std::make_unique<TestPlayers>(folder);
    return *players;
}

void TestServer::ForgetEverybody() {
    players.reset();
    std::filesystem::remove_all(folder);
}

HttpAnswer TestServer::Answer(const HttpServer::Question& question) {
    ++asked;
    if (saysInstead)
        if (auto other = saysInstead(question)) return *other;
    std::string_view what = question.path;
    if (what == "/socket.io/") return socket.Answer(question);
    if (!what.starts_with(Root)) return {404, "", "no such page"};
    what.remove_prefix(Root.size());
    Json reply;
    if (what == "user_login_by_device_id") reply = Login(question, false);
    if (what == "user_login_by_cloud_username") reply = Login(question, true);
    if (what == "user_sync_data") reply = Sync(question, false);
    if (what == "user_force_sync_data") reply = Sync(question, true);
    if (what == "friend_add_facebook_friends") reply = Reply(0, Json::Object{});
    if (what == "user_info_get_list_facebook") reply = FriendsOf(question);
    if (what == "highscore_level_add") reply = Scores(question, true);
    if (what == "highscore_level_get_friend") reply = Scores(question, false);
    if (losesAnswers) return {};
    return reply.IsNull() ? HttpAnswer{404, "", "no such request"} : HttpAnswer{200, "", reply.Write()};
}

Json TestServer::Elsewhere(const TestPlayer& player) {
    return Json::Object{{"show_choice_popup", 1},
                        {"old_data", Players().Save(player.id)},
                        {"is_delete_old", 1},
                        {"sync_last_time", player.stamp}};
}

Json TestServer::Login(const HttpServer::Question& question, bool byName) {
    const std::string &name = question["username"], &device = question["device_id"];
    if ((byName ? name : device).empty()) return Reply(1, Json::Object{{"need_create_new_device", 1}});
    auto known = byName ? Players().FindName(name) : Players().FindDevice(device);
    TestPlayer player = known ? *known : Players().Add(byName ? "" : device, byName ? name : "");
    Json data = Json::Object{{"user_id", player.id}, {"first_login", known ? 0 : 1}};
    if (!Players().HasWonLevel(player.id)) data.Set("need_force_sync", 1);
    else if (!Knows(player, question))
        for (auto& [field, value] : Elsewhere(player).Fields()) data.Set(field, value);
    return Reply(0, data);
}

Json TestServer::Sync(const HttpServer::Question& question, bool everything) {
    auto player = Players().Find(Json(question["user_id"]).Int());
    bool byName = question["login_type"] == "1";
    const std::string& name = question[byName ? "username" : "device_id"];
    if (!player || name.empty() || name != (byName ? player->username : player->device))
        return Reply(1, Json::Object{{"need_relogin", 1}});
    if (!Knows(*player, question)) {
        if (Players().HasWonLevel(player->id)) return Reply(1, Elsewhere(*player));
        if (!everything)
            return Reply(1, Json::Object{{"need_force_sync", 1}});  // otherwise two new games would mix
    }
    Json keys = Json::Parse(question["data_sync"]);
    if (!keys.IsObject()) return Reply(2, Json::Object{});
    player->before = question["sync_last_time"];
    player->writer = question["device_id"];
    Players().Write(*player, keys, Json::Parse(question["key_remove"]), everything);
    return Reply(0, Json::Object{{"sync_last_time", player->stamp}});
}

// ---- Friends ----

// Returns the invented friends, but a real player who has logged in by that name takes precedence.
Json TestServer::FriendsOf(const HttpServer::Question& question) {
    Json found = Json::Object{};
    auto invented = InventedFriends();
    for (const Json& name : Json::Parse(question["user_fb_ids"]).Items()) {
        auto known = std::ranges::find(invented, name.Text(), [](auto& one) { return one.person.id; });
        auto player = Players().FindName(name.Text());
        if (!player && known == invented.end()) continue;
        Json record = Json::Object{{"username", name}};
        record.Set("id", player ? player->id : int64_t{known->number});
        record.Set("name", known == invented.end() ? name : known->person.name);
        record.Set("level", player ? "L" + Json::Parse(Players().Save(player->id))["MAX_LEVEL"].Text("1-1")
                                   : known->level);
        found.Set("friend" + record["id"].Text(), record.Write());
    }
    return Reply(0, found);
}

// Invented friends always score close to the player: two a little better, the others a little worse.
Json TestServer::Scores(const HttpServer::Question& question, bool isNew) {
    auto player = Players().Find(Json(question["user_id"]).Int());
    if (!player) return Reply(1, Json::Object{});
    std::string level = question["rest_id"] + "-" + question["level"] + "-" + question["tier"];
    int score = isNew ? static_cast<int>(Json(question["score"]).Int()) : 0;
    int best = Players().RecordScore(player->id, level, score);
    if (isNew) return Reply(0, Json::Object{});
    std::vector<std::pair<int64_t, int64_t>> scores{{best, player->id}};
    for (auto& one : InventedFriends()) {
        auto real = Players().FindName(one.person.id);
        if (!real) scores.emplace_back(best * (116 - 7 * one.number) / 100, one.number);
        else if (int his = Players().RecordScore(real->id, level, 0); his > 0 && real->id != player->id)
            scores.emplace_back(his, real->id);
    }
    std::ranges::sort(scores, std::greater());
    Json::List list;
    for (auto [points, number] : scores)
        list.emplace_back(
            Json::Object{{"id", number}, {"score", points}, {"rank", static_cast<int>(list.size()) + 1}});
    return Reply(0, list);
}

namespace {
std::unique_ptr<TestServer> running;
}
TestServer* ServerOfThisMachine() { return running.get(); }

void ServeThisMachine() {
    std::string& address = TheSettings().serverAddress;
    if (!address.empty() && !address.starts_with(FileKind)) return;
    std::filesystem::path folder = address.empty() ? TheDevice().DataFolder() / "server"
                                                   : std::filesystem::path(address.substr(FileKind.size()));
    try {
        running = std::make_unique<TestServer>(folder);
        address = running->Address();
    } catch (const std::exception& problem) {  // the player goes on without a server, as if offline
        LogWarning(problem.what());
        address.clear();
    }
}
