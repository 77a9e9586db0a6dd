/*
 * Keeps scheduled messages and tags as lines of one text file, which is opened anew for each
 * operation. Add appends a line, and Keep rewrites the file with the lines that a condition
 * accepts.
 */
#include "platform/peers/Notifications.h"

#include <filesystem>
#include <fstream>

#include "platform/base/Calendar.h"
#include "platform/device/Device.h"
#include "platform/net/Digest.h"

namespace {
constexpr std::string_view Tag = "tag ";

class NotificationList : public Notifications {
  public:
    void Schedule(const std::string& title, const std::string& text, int64_t inSeconds) override {
        Add((Now() + inSeconds).Text() + "  " + title + ": " + text);
    }
    void CancelAll() override {
        // A scheduled line starts with its time, so the prefix tells both kinds apart and the tags
        // stay.
        Keep([](const std::string& line) { return line.starts_with(Tag); });
    }
    void SetTag(const std::string& name, const std::string& value) override {
        // The colon ends the name: setting "level" replaces "tag level: 3" but not "tag level2:
        // 3".
        std::string its = std::string(Tag) + name + ": ";
        Keep([&](const std::string& line) { return !line.starts_with(its); });
        Add(its + value);
    }
    std::string PlayerId() const override { return Md5("notifications of " + TheDevice().Id()); }

  private:
    static std::filesystem::path File() { return TheDevice().DataFolder() / "notifications.txt"; }
    static void Add(const std::string& line) { std::ofstream(File(), std::ios::app) << line << '\n'; }
    static void Keep(const std::function<bool(const std::string&)>& stays) {
        std::string kept;
        std::ifstream lines(File());
        for (std::string line; std::getline(lines, line);)
            if (stays(line)) kept += line + '\n';
        // Windows, for one, does not delete a file that is still open here.
        lines.close();
        std::error_code none;
        if (kept.empty()) std::filesystem::remove(File(), none);
        else std::ofstream(File()) << kept;
    }
};
}  // namespace

std::unique_ptr<Notifications>& TheNotifications() {
    static std::unique_ptr<Notifications> service = std::make_unique<NotificationList>();
    return service;
}
