// Values that the makers may change without a new version of the game. Until an answer has come, and for whatever it
// does not mention, the defaults count. They lie on the web host in remote-settings.json.
#pragma once
#include <functional>
#include <string>

#include "platform/base/Json.h"
#include "platform/base/Ref.h"

class RemoteSettings {
  public:
    Json defaults = Json::Object{};

    void Fetch(Removable& owner, std::function<void(bool fetched)> done = {});
    const Json& Value(const std::string& name) const;

  private:
    Json values = Json::Object{};
};

RemoteSettings& TheRemoteSettings();
