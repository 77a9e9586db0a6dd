#include "platform/peers/Notifications.h"

#include <filesystem>
#include <fstream>

#include "platform/base/Calendar.h"
#include "platform/device/Device.h"

namespace {
class NotificationList : public Notifications {
  public:
    void Schedule(const std::string& title, const std::string& text, int64_t inSeconds) override {
        std::ofstream(File(), std::ios::app)
            << (Now() + inSeconds).Text() << "  " << title << ": " << text << '\n';
    }
    void CancelAll() override {
        std::error_code none;
        std::filesystem::remove(File(), none);
    }

  private:
    static std::filesystem::path File() { return TheDevice().DataFolder() / "notifications.txt"; }
};
}  // namespace

std::unique_ptr<Notifications>& TheNotifications() {
    static std::unique_ptr<Notifications> service = std::make_unique<NotificationList>();
    return service;
}
