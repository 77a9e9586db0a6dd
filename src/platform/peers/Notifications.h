// Messages of the device that call the player back while the game is closed. The stand-in here writes what would come,
// and when, into notifications.txt in the data folder.
#pragma once
#include <cstdint>
#include <memory>
#include <string>

class Notifications {
  public:
    virtual ~Notifications() = default;
    virtual void Schedule(const std::string& title, const std::string& text, int64_t inSeconds) = 0;
    virtual void CancelAll() = 0;
};

std::unique_ptr<Notifications>& TheNotifications();  // a test puts its own there
