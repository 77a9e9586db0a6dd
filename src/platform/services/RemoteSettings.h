// Values that the developers can change without releasing a new version, in remote-settings.json on the web
// host. The defaults apply until the file has been fetched, and to every value that it lacks. So far, the game only
// fetches the file and uses none of its values.
#pragma once
#include <functional>
#include <string>

#include "platform/base/Json.h"
#include "platform/base/Ref.h"

class RemoteSettings {
  public:
    Json defaults = Json::Object{};

    // If the owner is removed before the file arrives, nothing changes and the callback isn't called.
    void Fetch(Removable& owner, std::function<void(bool succeeded)> callback = {});
    const Json& Value(const std::string& name) const;  // null if it has no default either

  private:
    Json values = Json::Object{};
};

RemoteSettings& TheRemoteSettings();
