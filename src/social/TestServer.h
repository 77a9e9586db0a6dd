// The game server on this machine. It speaks the same protocol as the real one, over real HTTP, and notices when two devices
// play with the same progress. It serves everyone who has no other server: players without a network, testers and tests.
#pragma once
#include <optional>

#include "platform/net/HttpServer.h"
#include "social/TestPlayers.h"
#include "social/TestSocket.h"

class TestServer {
  public:
    explicit TestServer(std::filesystem::path folder);  // two with the same folder are one server for two devices
    std::string Address() const { return http.Address() + "/api2/"; }

    // For testers and tests.
    bool dropsResponses = false;  // handles each request, then hangs up
    std::function<std::optional<HttpResponse>(const HttpServer::Request&)> overrideResponse;  // the request isn't handled then
    int requestCount = 0;
    TestPlayers& Players();  // creates the file on first use
    void DeleteAllPlayers();

  private:
    HttpResponse Handle(const HttpServer::Request& request);
    Json Login(const HttpServer::Request& request, bool byName);
    Json Sync(const HttpServer::Request& request, bool everything);
    Json FriendsOf(const HttpServer::Request& request);
    Json Scores(const HttpServer::Request& request, bool isNew);
    Json ConflictData(const TestPlayer& player);  // the saved game that the player can choose instead

    std::filesystem::path folder;
    std::unique_ptr<TestPlayers> players;
    TestSocket socket;
    HttpServer http;
};

// Starts a server if the settings name a folder ("file://...", or nothing for the one of this device), and puts its address
// into the settings.
void StartLocalServer();
TestServer* LocalServer();  // null if the settings name a real server
