#include "platform/services/Notifications.h"

#include <filesystem>
#include <fstream>
#include <system_error>

#include "platform/base/Calendar.h"
#include "platform/base/Ref.h"
#include "platform/device/Device.h"
#include "platform/net/Digest.h"
#include "platform/scene/Stage.h"

namespace {
// Tags are facts about the player, by which a push service selects whom to notify. In notifications.txt, lines with
// this prefix are tags, and all others are notifications.
constexpr std::string_view TagPrefix = "tag ";

// Writes notifications to a file instead of showing them.
class NotificationFile : public Notifications, public Removable {
  public:
    NotificationFile() {
        TheStage().AtStepEnd([self = Ref(this)] {  // null if a real push service has been installed meanwhile
            // The id is invented, because no push service is involved.
            if (self && self->onRegistered) self->onRegistered(Md5("notifications of " + TheDevice().Id()));
        });
    }
    void Schedule(const std::string& title, const std::string& text, int64_t delaySeconds) override {
        AddLine((Now() + delaySeconds).ToString() + "  " + title + ": " + text);
    }
    void CancelAll() override {
        KeepLines([](const std::string& line) { return line.starts_with(TagPrefix); });
    }
    void SetTag(const std::string& name, const std::string& value) override {
        std::string prefix = std::string(TagPrefix) + name + ": ";
        KeepLines([&](const std::string& line) { return !line.starts_with(prefix); });
        AddLine(prefix + value);
    }

  private:
    static std::filesystem::path File() { return TheDevice().DataFolder() / "notifications.txt"; }
    static void AddLine(const std::string& line) { std::ofstream(File(), std::ios::app) << line << '\n'; }
    static void KeepLines(const std::function<bool(const std::string&)>& isKept) {
        std::string kept;
        std::ifstream lines(File());
        for (std::string line; std::getline(lines, line);)
            if (isKept(line)) kept += line + '\n';
        lines.close();
        std::error_code ignored;
        if (kept.empty()) std::filesystem::remove(File(), ignored);
        else std::ofstream(File()) << kept;
    }
};
}  // namespace

std::unique_ptr<Notifications>& TheNotifications() {
    static std::unique_ptr<Notifications> service = std::make_unique<NotificationFile>();
    return service;
}
