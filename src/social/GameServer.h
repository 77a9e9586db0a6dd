// All requests to the game server go through here. Each one is a form. Callers pass only the special fields; those that
// identify the player are filled in:
//     GameServer::Send(*this, "highscore_level_add", {{"score", "640"}, ...}, [](const ServerReply& reply) { ... });
// The log shows which request was sent and why it failed, never who sent it or what it said.
#pragma once
#include <functional>
#include <map>
#include <string>

#include "platform/base/Json.h"
#include "platform/base/Ref.h"

struct ServerReply {
    bool ok = false;  // the status is 0; false also for an unreachable server, a hotel's login page or nonsense
    Json status, data;
    bool HasFlag(const char* flag) const { return data[flag].Int() == 1; }

    static ServerReply Parse(const std::string& body);
};

namespace GameServer {
void Send(Removable& owner, const std::string& request, const std::map<std::string, std::string>& fields,
          std::function<void(const ServerReply&)> then);
}
