// Sends requests to the game server, each as an HTML form. Callers pass only the fields that are specific to the
// request. Fields that describe the player and the device are added automatically. For example, this call also sends
// the field "user_id":
//     GameServer::Send(*this, "friend_add_facebook_friends", {{"friend_fb_ids", R"(["ella"])"}}, onReply);
// Failed requests are logged with their name and the reason, never with data about the player.
#pragma once
#include <functional>
#include <map>
#include <string>

#include "platform/base/Json.h"
#include "platform/base/Ref.h"

struct ServerReply {
    bool ok = false;    // false also if the server is unreachable, or a Wi-Fi login page answers instead
    Json status, data;  // `status` is 0 for success
    // Flags are fields of `data` such as "need_relogin": 1.
    bool HasFlag(const char* flag) const { return data[flag].Int() == 1; }

    static ServerReply Parse(const std::string& body);
};

namespace GameServer {
// If `owner` is removed before the reply arrives, the request is cancelled.
void Send(Removable& owner, const std::string& request, const std::map<std::string, std::string>& fields,
          std::function<void(const ServerReply&)> onReply);
}
