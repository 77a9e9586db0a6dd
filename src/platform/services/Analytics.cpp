/*
 * Appends analytics events as timestamped lines to text files in the data folder. Start must come
 * first, because it prepares the folder, sets aside an overlong log and opens the stream that all
 * logging methods share through Write. Two separate instances, each with its own file, are created
 * on first use and can be replaced through the returned references.
 */
#include "platform/services/Analytics.h"

#include <filesystem>
#include <fstream>
#include <system_error>
#include <utility>

#include "platform/base/Calendar.h"
#include "platform/device/Device.h"
#include "platform/scene/Stage.h"

namespace fs = std::filesystem;

namespace {
constexpr uintmax_t MaxLogBytes = 2'000'000;  // Start renames a longer file to NAME.old and begins a new one

// Writes events to a file instead of sending them.
class EventLog : public Analytics {
  public:
    explicit EventLog(std::string logFileName) : fileName(std::move(logFileName)) {}
    void Start(std::function<void(bool ready)> callback) override {
        fs::path file = TheDevice().DataFolder() / fileName;
        std::error_code error;
        fs::create_directories(file.parent_path(), error);
        // Without a file, as on the first start, file_size sets `error` and nothing is renamed. A
        // log of 2,000,001 bytes is moved, one of 2,000,000 stays. If renaming fails, the old log
        // just grows further.
        if (auto size = fs::file_size(file, error); !error && size > MaxLogBytes)
            fs::rename(file, file.string() + ".old", error);
        // A successful open also clears the error state left by writes to the unopened stream, so
        // later events get through.
        log.open(file, std::ios::app);
        TheStage().AtStepEnd([this, callback] { callback(log.is_open()); });
    }
    void LogEvent(const std::string& event, const Json& parameters) override {
        Write(event, parameters.Serialize());
    }
    void SetUserProperty(const std::string& property, const std::string& value) override {
        Write("property " + property, value);
    }
    void LogScreen(const std::string& screen) override { Write("screen", screen); }

  private:
    void Write(const std::string& event, const std::string& details) {
        log << Now().ToString() << "  " << event << "  " << details << '\n';
        log.flush();  // testers read the file while they play
    }
    std::string fileName;
    std::ofstream log;  // opened by Start; earlier events are lost
};
}  // namespace

std::unique_ptr<Analytics>& TheAnalytics() {
    static std::unique_ptr<Analytics> service = std::make_unique<EventLog>("events.log");
    return service;
}
std::unique_ptr<Analytics>& TheSocialAnalytics() {
    static std::unique_ptr<Analytics> service = std::make_unique<EventLog>("social-events.log");
    return service;
}
