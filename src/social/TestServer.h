// The game server of this machine. It speaks what the real one speaks, over real HTTP, and notices when two devices cook
// with one progress. It serves whoever has no other server: players without a network, testers and tests.
#pragma once
#include <optional>

#include "platform/net/HttpServer.h"
#include "social/TestPlayers.h"
#include "social/TestSocket.h"

class TestServer {
  public:
    explicit TestServer(std::filesystem::path folder);  // two of one folder are one server for two devices
    std::string Address() const { return http.Address() + "/api2/"; }

    // For testers and tests.
    bool losesAnswers = false;  // does what it is told, then hangs up
    std::function<std::optional<HttpAnswer>(const HttpServer::Question&)> saysInstead;  // and does nothing
    int asked = 0;
    TestPlayers& Players();  // the file is made for the first who asks
    void ForgetEverybody();

  private:
    HttpAnswer Answer(const HttpServer::Question& question);
    Json Login(const HttpServer::Question& question, bool byName);
    Json Sync(const HttpServer::Question& question, bool everything);
    Json FriendsOf(const HttpServer::Question& question);
    Json Scores(const HttpServer::Question& question, bool isNew);
    Json Elsewhere(const TestPlayer& player);  // what the player has to choose from

    std::filesystem::path folder;
    std::unique_ptr<TestPlayers> players;
    TestSocket socket;
    HttpServer http;
};

// Starts one if the settings name a folder ("file://...", or "" for that of this device), and puts its address in there.
void ServeThisMachine();
TestServer* ServerOfThisMachine();  // none if the settings name a real server
