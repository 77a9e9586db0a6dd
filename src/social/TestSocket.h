// The live server (socket.io) of this machine. Whatever somebody says there, all hear.
#pragma once
#include <map>
#include <vector>

#include "platform/net/HttpServer.h"

class TestSocket {
  public:
    HttpAnswer Answer(const HttpServer::Question& question);

  private:
    void Take(const std::string& session, const std::string& packet);
    std::map<std::string, std::vector<std::string>> waiting;  // packets for each who is connected
    int last = 0;
};
