/*
 * Turns a request name and a few values into a form post and hands the parsed answer to a
 * callback. Send walks the request's entry in RequestFields, takes each value from the caller or
 * else from PlayerField, and posts the form. The response passes through ServerReply::Parse before
 * the callback gets it. Nothing is kept here between requests; the player's values are read afresh
 * for each form.
 */
#include "social/GameServer.h"

#include <stdexcept>
#include <utility>
#include <vector>

#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/net/HttpClient.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "state/UserDataSyncTask.h"

namespace {
constexpr float TimeoutSeconds = 30;
constexpr size_t MaxLoggedStatus = 40;  // characters

using FieldNames = std::vector<std::string>;
// The fields of each request. PlayerField supplies those that the caller of Send doesn't pass.
// In high scores, "tier" is the star that was played for, 1 to 3.
const std::map<std::string, FieldNames> RequestFields = {
    {"user_login_by_device_id",
     {"user_id", "username", "device_id", "login_type", "os", "language", "sync_last_time"}},
    {"user_login_by_cloud_username",
     {"user_id", "username", "device_id", "login_type", "fullname", "os", "language", "sync_last_time"}},
    {"user_sync_data",
     {"user_id", "username", "device_id", "login_type", "os", "language", "data_sync", "key_remove",
      "sync_last_time"}},
    {"user_force_sync_data",
     {"user_id", "username", "device_id", "login_type", "os", "language", "data_sync", "sync_last_time"}},
    {"friend_add_facebook_friends", {"user_id", "friend_fb_ids"}},
    {"user_info_get_list_facebook", {"user_fb_ids"}},
    {"highscore_level_add",
     {"user_id", "username", "login_type", "device_id", "rest_id", "tier", "level", "score"}},
    {"highscore_level_get_friend",
     {"user_id", "username", "login_type", "device_id", "rest_id", "tier", "level"}},
};

std::string SystemLanguage() {  // the English name of the language, or its code if the game doesn't know it
    std::string code = TheDevice().SystemLanguage(), name = Translations::LanguageOfCode(code);
    // LanguageOfCode would return "ENGLISH".
    return code == "en" ? "English" : name.empty() ? code : name;
}

// Throws for a field that only the caller can know. If a caller of "highscore_level_add" forgets
// "score", Send fails here before anything is posted, instead of sending an incomplete form.
std::string PlayerField(const std::string& field) {
    if (field == "user_id") return UserDataSyncTask.GetUserID();
    if (field == "username") return UserDataSyncTask.GetUserName();  // an id, not a name
    if (field == "device_id") return UserDataSyncTask.GetDeviceID();
    if (field == "login_type") return UserDataSyncTask.GetLoginType();
    if (field == "fullname") return UserDataSyncTask.GetUserFullName();
    if (field == "os") return UserDataSyncTask.GetOSType();
    if (field == "language") return SystemLanguage();
    if (field == "sync_last_time") return Storage().GetString(LastSyncKey, "0");
    throw std::logic_error("a request to the game server lacks the field " + field);
}
}  // namespace

ServerReply ServerReply::Parse(const std::string& body) {
    Json message = Json::Parse(body);
    ServerReply reply{
        .ok = message["status"].Text() == "0", .status = message["status"], .data = message["data"]};
    // With "data": "{\"need_relogin\":1}", data becomes an object in which HasFlag can find
    // need_relogin. If the text parses to null, data stays as it arrived.
    if (Json nested = Json::Parse(reply.data.Text()); !nested.IsNull())
        reply.data = nested;  // JSON inside a JSON string
    return reply;
}

void GameServer::Send(Removable& owner, const std::string& request,
                      const std::map<std::string, std::string>& fields,
                      std::function<void(const ServerReply&)> onReply) {
    HttpForm form;
    // The list decides what is sent: at() throws for a request without a list, and a passed field
    // that the list doesn't name is left out. An empty value from the caller is sent as it is;
    // only an absent field falls back to PlayerField.
    for (const std::string& field : RequestFields.at(request)) {
        auto given = fields.find(field);
        form.emplace_back(field, given == fields.end() ? PlayerField(field) : given->second);
    }
    // Copies the name, because this runs after Send has returned, when its reference parameter may
    // no longer be valid.
    auto handle = [request, onReply = std::move(onReply)](const HttpResponse& response) {
        ServerReply reply = ServerReply::Parse(response.body);
        // Without a connection, failures are normal, so they aren't logged as warnings.
        if (!response.Arrived()) Log(request + ": " + response.error);
        else if (!reply.ok)
            LogWarning(request + ": the game server returned HTTP " + std::to_string(response.status) +
                       ", status " + reply.status.Serialize().substr(0, MaxLoggedStatus));
        // Failures get here too, so callers have to check reply.ok before they rely on the data.
        onReply(reply);
    };
    // The name follows the address without a separator, so serverAddress has to end with a slash.
    Http().Post(TheSettings().serverAddress + request, form, {.timeoutSeconds = TimeoutSeconds}).Then(owner, handle);
}
