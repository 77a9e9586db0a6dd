/*
 * Fetches a JSON object of settings from the web host and looks values up in it, falling back to
 * the defaults.
 */
#include "platform/services/RemoteSettings.h"

#include "platform/device/Settings.h"
#include "platform/net/HttpClient.h"

void RemoteSettings::Fetch(Removable& owner, std::function<void(bool succeeded)> callback) {
    HttpRequest request = Http().Get(TheSettings().webAddress + "/remote-settings.json", {.timeoutSeconds = 15});
    request.Then(owner, [this, callback](const HttpResponse& response) {
        Json fetched = response.Ok() ? Json::Parse(response.body) : Json();
        const bool succeeded = fetched.IsObject();
        // After a failed request or a reply that is no object, the values fetched earlier stay in
        // force.
        if (succeeded) values = fetched;
        if (callback) callback(succeeded);
    });
}

const Json& RemoteSettings::Value(const std::string& name) const {
    const Json& value = values[name];
    // A null in the fetched file counts as missing too, so it can't override a default.
    return value.IsNull() ? defaults[name] : value;
}

RemoteSettings& TheRemoteSettings() {
    static RemoteSettings settings;
    return settings;
}
