/*
 * Fetches a JSON object of settings and looks values up in it, falling back to the defaults.
 */
#include "platform/peers/RemoteSettings.h"

#include "platform/device/Settings.h"
#include "platform/net/HttpClient.h"

void RemoteSettings::Fetch(Removable& owner, std::function<void(bool)> done) {
    HttpRequest request = Http().Get(TheSettings().webAddress + "/remote-settings.json", {.timeout = 15});
    request.Then(owner, [this, done](const HttpAnswer& answer) {
        Json told = answer.Ok() ? Json::Parse(answer.body) : Json();
        // After a failed request, the values of the last successful one stay.
        if (told.IsObject()) values = told;
        if (done) done(told.IsObject());
    });
}

const Json& RemoteSettings::Value(const std::string& name) const {
    // The reference points into a member, so don't keep it across a Fetch.
    const Json& told = values[name];
    return told.IsNull() ? defaults[name] : told;
}

RemoteSettings& TheRemoteSettings() {
    static RemoteSettings settings;
    return settings;
}
