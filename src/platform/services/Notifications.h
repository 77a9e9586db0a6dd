// Notifications that bring the player back while the game is closed: local ones, which the device shows at a
// time chosen by the game, and remote ones, which the developers send to players selected by their tags. This
// stand-in writes the scheduled notifications and the tags to notifications.txt in the data folder.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "platform/base/Json.h"

class Notifications {
  public:
    virtual ~Notifications() = default;
    virtual void Schedule(const std::string& title, const std::string& text, int64_t inSeconds) = 0;
    virtual void CancelAll() = 0;  // only scheduled ones; tags stay
    virtual void SetTag(const std::string& name, const std::string& value) = 0;
    virtual std::string PlayerId() const = 0;  // this device's ID at the push service; "" until registered

    std::function<void(const Json& data)> onOpened;  // the game was opened from a notification
};

std::unique_ptr<Notifications>& TheNotifications();  // tests install their own
