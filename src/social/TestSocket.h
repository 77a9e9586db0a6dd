// The live server (socket.io) on this machine. It sends every event to all clients.
#pragma once
#include <map>
#include <vector>

#include "platform/net/HttpServer.h"

class TestSocket {
  public:
    HttpResponse Handle(const HttpServer::Request& request);

  private:
    void HandlePacket(const std::string& session, const std::string& packet);
    std::map<std::string, std::vector<std::string>> queues;  // packets for each client, by session
    int lastSession = 0;
};
