// The socket.io server inside TestServer, for ConnectSocket. It sends every event that it receives to all clients.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "platform/net/HttpServer.h"

class TestSocket {
  public:
    HttpResponse Handle(const HttpServer::Request& request);

  private:
    void HandlePacket(const std::string& session, const std::string& packet);

    // The packets that each client hasn't fetched yet, by session.
    std::map<std::string, std::vector<std::string>> pendingPackets;
    int lastSessionNumber = 0;  // sessions are called "s1", "s2" ...
};
