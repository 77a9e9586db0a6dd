// The one road to the game server. Every request is a form; who asks names only what is special about it, who the player is
// gets filled in here:
//     GameServer::Ask(*this, "highscore_level_add", {{"score", "640"}, ...}, [](const ServerReply& reply) { ... });
// Logs tell what was asked and why it failed, never who asked or what was said.
#pragma once
#include <functional>
#include <map>
#include <string>

#include "platform/base/Json.h"
#include "platform/base/Ref.h"

struct ServerReply {
    bool ok = false;  // status 0. A server out of reach, a hotel's login page and nonsense are none
    Json status, data;
    bool Wants(const char* flag) const { return data[flag].Int() == 1; }

    static ServerReply Read(const std::string& body);
};

namespace GameServer {
void Ask(Removable& owner, const std::string& what, const std::map<std::string, std::string>& more,
         std::function<void(const ServerReply&)> then);
}
