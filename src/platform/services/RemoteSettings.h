// Values that the developers can change without releasing a new version. The defaults apply until a response
// has arrived, and to every value missing in it. The web host has them in remote-settings.json.
#pragma once
#include <functional>
#include <string>

#include "platform/base/Json.h"
#include "platform/base/Ref.h"

class RemoteSettings {
  public:
    Json defaults = Json::Object{};

    void Fetch(Removable& owner, std::function<void(bool fetched)> callback = {});
    const Json& Value(const std::string& name) const;

  private:
    Json values = Json::Object{};
};

RemoteSettings& TheRemoteSettings();
