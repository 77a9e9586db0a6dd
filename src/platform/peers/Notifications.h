// Messages that call the player back while the game is closed: those the device shows at a time the game chose, and those its
// makers send to players they choose by their tags. The stand-in here writes what would come, when, and the tags into
// notifications.txt in the data folder.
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
    virtual void CancelAll() = 0;  // of the device
    virtual void SetTag(const std::string& name, const std::string& value) = 0;
    virtual std::string PlayerId() const = 0;  // by which the makers' service knows this device; "" before it does

    std::function<void(const Json& data)> onOpened;  // the player came by such a message, and this is what it carries
};

std::unique_ptr<Notifications>& TheNotifications();  // a test puts its own there
