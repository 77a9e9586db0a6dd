// The local game server, which runs inside the game. It is used if the settings name no other server, and by
// tests. It speaks the same protocol as the real one, over real HTTP, and notices when two devices continue the
// same saved game.
#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "platform/net/HttpServer.h"
#include "social/TestPlayers.h"
#include "social/TestSocket.h"

class TestServer {
  public:
    explicit TestServer(std::filesystem::path folder);  // two servers with the same folder share their players
    std::string Url() const { return http.Url() + "/api2/"; }

    // For testers and tests.
    bool dropsResponses = false;  // handles requests, but hangs up instead of responding
    // If this function returns a response, the server sends it and doesn't handle the request.
    std::function<std::optional<HttpResponse>(const HttpServer::Request&)> overrideResponse;
    void SetPaused(bool isPaused) { http.SetPaused(isPaused); }  // while it is paused, requests wait
    int requestCount = 0;
    TestPlayers& Players();  // opens the database on first use
    void DeleteAllPlayers();

  private:
    HttpResponse Handle(const HttpServer::Request& request);
    Json Login(const HttpServer::Request& request, bool byName);  // otherwise by device id
    Json Sync(const HttpServer::Request& request, bool replaceAll);  // replaceAll also deletes keys that aren't sent
    Json FriendsOf(const HttpServer::Request& request);
    Json AddScore(const HttpServer::Request& request);
    Json FriendScores(const HttpServer::Request& request);
    Json ConflictData(const TestPlayer& player);  // offers the server's saved game, so that the player can choose

    std::filesystem::path folder;
    std::unique_ptr<TestPlayers> players;
    TestSocket socket;  // handles the requests to /socket.io/
    HttpServer http;
};

// Starts a local server, unless the settings name a real one, and puts its URL into the settings. Its data folder is
// the one that the settings name as "file://FOLDER", by default a subfolder of the game's own data folder.
void StartLocalServer();
TestServer* LocalServer();  // null if the settings name a real server, or the local one could not start
