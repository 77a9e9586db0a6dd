#include "social/TestServer.h"

#include <algorithm>
#include <cstdint>
#include <exception>
#include <utility>
#include <vector>

#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "social/TestFriends.h"
#include "state/StoredKeys.h"

namespace {
constexpr std::string_view Root = "/api2/", FileScheme = "file://";

Json Reply(int status, const Json& data) {  // status 0 means success, any other a refusal
    return Json::Object{{"status", std::to_string(status)}, {"data", data.Serialize()}};
}

// A device is up to date if it sends the current timestamp. The device that wrote last may also send the previous
// one, because the last response may have been lost, or a later one, because a power cut may have deleted the last
// writes from this server's database.
bool IsUpToDate(const TestPlayer& player, const HttpServer::Request& request) {
    const std::string& timestamp = request["sync_last_time"];
    return player.timestamp == timestamp ||
           (player.lastDevice == request["device_id"] &&
            (player.previousTimestamp == timestamp ||
             player.NumberOfWrite(timestamp) > player.NumberOfWrite(player.timestamp)));
}
}  // namespace

TestServer::TestServer(std::filesystem::path dataFolder)
    : folder(std::move(dataFolder)),
      http([this](const HttpServer::Request& request) { return Handle(request); }) {}

TestPlayers& TestServer::Players() {
    if (!players) players = std::make_unique<TestPlayers>(folder);
    return *players;
}

void TestServer::DeleteAllPlayers() {
    players.reset();
    std::filesystem::remove_all(folder);
}

HttpResponse TestServer::Handle(const HttpServer::Request& request) {
    ++requestCount;
    if (overrideResponse)
        if (auto response = overrideResponse(request)) return *response;
    std::string_view path = request.path;
    if (path == "/socket.io/") return socket.Handle(request);
    if (!path.starts_with(Root)) return {404, "", "no such page"};
    path.remove_prefix(Root.size());
    Json reply;
    if (path == "user_login_by_device_id") reply = Login(request, /*byName=*/false);
    if (path == "user_login_by_cloud_username") reply = Login(request, /*byName=*/true);
    if (path == "user_sync_data") reply = Sync(request, /*replaceAll=*/false);
    if (path == "user_force_sync_data") reply = Sync(request, /*replaceAll=*/true);
    if (path == "friend_add_facebook_friends") reply = Reply(0, Json::Object{});  // stores nothing
    if (path == "user_info_get_list_facebook") reply = FriendsOf(request);
    if (path == "highscore_level_add") reply = AddScore(request);
    if (path == "highscore_level_get_friend") reply = FriendScores(request);
    if (dropsResponses) return {};  // an empty response closes the connection
    return reply.IsNull() ? HttpResponse{404, "", "no such request"} : HttpResponse{200, "", reply.Serialize()};
}

Json TestServer::ConflictData(const TestPlayer& player) {
    return Json::Object{{"show_choice_popup", 1},
                        {"old_data", Players().SavedGameJson(player.id)},
                        {"is_delete_old", 1},
                        {"sync_last_time", player.timestamp}};
}

Json TestServer::Login(const HttpServer::Request& request, bool byName) {
    const std::string &name = request["username"], &device = request["device_id"];
    if ((byName ? name : device).empty()) return Reply(1, Json::Object{{"need_create_new_device", 1}});
    auto found = byName ? Players().FindByName(name) : Players().FindByDevice(device);
    TestPlayer player = found ? *found : Players().Add(byName ? "" : device, byName ? name : "");
    Json data = Json::Object{{"user_id", player.id}, {"first_login", found ? 0 : 1}};
    // Before the first won level, the server has nothing to lose, so the device may replace everything.
    if (!Players().HasWonAnyLevel(player.id)) data.Set("need_force_sync", 1);
    else if (!IsUpToDate(player, request))
        for (auto& [field, value] : ConflictData(player).Fields()) data.Set(field, value);
    return Reply(0, data);
}

Json TestServer::Sync(const HttpServer::Request& request, bool replaceAll) {
    auto player = Players().Find(Json(request["user_id"]).Int());
    bool byName = request["login_type"] == "1";
    const std::string& name = request[byName ? "username" : "device_id"];
    if (!player || name.empty() || name != (byName ? player->username : player->loginDevice))
        return Reply(1, Json::Object{{"need_relogin", 1}});
    if (!IsUpToDate(*player, request)) {
        if (Players().HasWonAnyLevel(player->id)) return Reply(1, ConflictData(*player));
        if (!replaceAll)
            return Reply(1, Json::Object{{"need_force_sync", 1}});  // the changes alone would mix two saved games
    }
    Json newValues = Json::Parse(request["data_sync"]);  // by storage key
    if (!newValues.IsObject()) return Reply(2, Json::Object{});
    player->previousTimestamp = request["sync_last_time"];
    player->lastDevice = request["device_id"];
    Players().Write(*player, newValues, Json::Parse(request["key_remove"]), replaceAll);
    return Reply(0, Json::Object{{"sync_last_time", player->timestamp}});
}

// ---- Friends ----

// The request lists friends by user name. Returns those that this server knows: invented friends, and players who
// have logged in by that name.
Json TestServer::FriendsOf(const HttpServer::Request& request) {
    Json found = Json::Object{};
    auto invented = LoadInventedFriends();
    for (const Json& name : Json::Parse(request["user_fb_ids"]).Items()) {
        auto match =
            std::ranges::find(invented, name.Text(), [](auto& friendInfo) { return friendInfo.person.id; });
        auto player = Players().FindByName(name.Text());
        if (!player && match == invented.end()) continue;
        Json record = Json::Object{{"username", name}};
        record.Set("id", player ? player->id : int64_t{match->serverId});
        record.Set("name", match == invented.end() ? name : match->person.name);
        record.Set("level",
                   player ? "L" + Json::Parse(Players().SavedGameJson(player->id))[BestLevelKey].Text("1-1")
                          : match->bestLevel);
        found.Set("friend" + record["id"].Text(), record.Serialize());
    }
    return Reply(0, found);
}

static std::string LevelId(const HttpServer::Request& request) {
    return request["rest_id"] + "-" + request["level"] + "-" + request["tier"];
}

Json TestServer::AddScore(const HttpServer::Request& request) {
    auto player = Players().Find(Json(request["user_id"]).Int());
    if (!player) return Reply(1, Json::Object{});
    Players().RecordScore(player->id, LevelId(request), static_cast<int>(Json(request["score"]).Int()));
    return Reply(0, Json::Object{});
}

// Returns the scores of the player and their friends. Invented friends score in proportion to the player: the first
// two a little more, the others less. A friend that a tester has logged in as has a real score instead, or none.
Json TestServer::FriendScores(const HttpServer::Request& request) {
    auto player = Players().Find(Json(request["user_id"]).Int());
    if (!player) return Reply(1, Json::Object{});
    constexpr int OnlyAsk = 0;  // a score of 0 never replaces the best
    const std::string level = LevelId(request);
    int best = Players().RecordScore(player->id, level, OnlyAsk);
    std::vector<std::pair<int64_t, int64_t>> scores{{best, player->id}};
    for (auto& invented : LoadInventedFriends()) {  // their serverId is 1, 2, 3 ...
        auto account = Players().FindByName(invented.person.id);
        if (!account) scores.emplace_back(best * (116 - 7 * invented.serverId) / 100, invented.serverId);
        else if (int friendScore = Players().RecordScore(account->id, level, OnlyAsk);
                 friendScore > 0 && account->id != player->id)
            scores.emplace_back(friendScore, account->id);
    }
    std::ranges::sort(scores, std::greater());
    Json::List list;
    for (auto [points, id] : scores)
        list.emplace_back(
            Json::Object{{"id", id}, {"score", points}, {"rank", static_cast<int>(list.size()) + 1}});
    return Reply(0, list);
}

namespace {
std::unique_ptr<TestServer> server;
}
TestServer* LocalServer() { return server.get(); }

void StartLocalServer() {
    std::string& serverAddress = TheSettings().serverAddress;
    if (!serverAddress.empty() && !serverAddress.starts_with(FileScheme)) return;
    std::filesystem::path folder = serverAddress.empty()
                                       ? TheDevice().DataFolder() / "server"
                                       : std::filesystem::path(serverAddress.substr(FileScheme.size()));
    try {
        server = std::make_unique<TestServer>(folder);
        // Opens the database now. On a disk without locks, this fails after two seconds, in which the game stands still.
        // Without this call, every request would take that long.
        server->Players();
        serverAddress = server->Url();
    } catch (const std::exception& error) {  // the player continues without a server, as if offline
        LogWarning(std::string("the local game server could not start: ") + error.what());
        server.reset();
        // Port 0 never answers. With an empty address, libcurl would take the name of a request for a host, and send
        // the saved game there.
        serverAddress = "http://127.0.0.1:0/";
    }
}
