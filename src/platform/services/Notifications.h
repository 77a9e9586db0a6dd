// Interface to notifications that invite the player back while the game is closed or in the background: local ones,
// which the device shows at a time chosen by the game, and remote ones, which the developers send to all players with
// certain tags. The default implementation only writes the scheduled notifications and the tags to
// notifications.txt in the data folder.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "platform/base/Json.h"

class Notifications {  // callbacks are called later, between two updates of the game
  public:
    virtual ~Notifications() = default;
    // The program may end right after this call.
    virtual void Schedule(const std::string& title, const std::string& text, int64_t delaySeconds) = 0;
    virtual void CancelAll() = 0;  // the scheduled ones; tags stay
    virtual void SetTag(const std::string& name, const std::string& value) = 0;

    // Called at each start, once this device is registered at the push service. `id` identifies it there.
    std::function<void(const std::string& id)> onRegistered;
    // Called when the player has opened the game from a notification, even if it was closed until then. `data` is the
    // notification's payload, such as {"coins": 50}.
    // The default implementation never calls it; CheatForQA does, for testers.
    std::function<void(const Json& data)> onOpened;
};

std::unique_ptr<Notifications>& TheNotifications();  // tests install their own
