/*
 * Appends what players do as lines of text to a log file in the data folder, with one EventLog for
 * each of the two services. Start has to come first because it opens the stream; lines written
 * before that are lost. Event, Property and Screen share Write, which puts the time in front.
 */
#include "platform/peers/Statistics.h"

#include <filesystem>
#include <fstream>

#include "platform/base/Calendar.h"
#include "platform/device/Device.h"
#include "platform/scene/Stage.h"

namespace fs = std::filesystem;

namespace {
constexpr uintmax_t Longest = 2'000'000;  // bytes; a longer file is renamed and a new one started

class EventLog : public Statistics {
  public:
    explicit EventLog(std::string fileName) : name(std::move(fileName)) {}
    void Start(std::function<void(bool)> answer) override {
        fs::path file = TheDevice().DataFolder() / name;
        std::error_code none;
        fs::create_directories(file.parent_path(), none);
        // On the first start there is no file, so file_size sets the error and nothing is renamed.
        // A file of 2,000,001 bytes becomes the ".old" one and replaces its predecessor.
        if (auto size = fs::file_size(file, none); !none && size > Longest)
            fs::rename(file, file.string() + ".old", none);
        log.open(file, std::ios::app);
        // Put off so that the caller is done with its own step first; the object has to live until
        // then.
        TheStage().AtStepEnd([this, answer] { answer(log.is_open()); });
    }
    void Event(const std::string& event, const Json& parameters) override {
        Write(event, parameters.Write());
    }
    void Property(const std::string& property, const std::string& value) override {
        Write("property " + property, value);
    }
    void Screen(const std::string& screen) override { Write("screen", screen); }

  private:
    void Write(const std::string& what, const std::string& more) {
        log << Now().Text() << "  " << what << "  " << more << std::endl;  // flush now: testers read along
    }
    std::string name;
    std::ofstream log;
};
}  // namespace

std::unique_ptr<Statistics>& TheStatistics() {
    static std::unique_ptr<Statistics> service = std::make_unique<EventLog>("events.log");
    return service;
}
std::unique_ptr<Statistics>& TheSocialStatistics() {
    static std::unique_ptr<Statistics> service = std::make_unique<EventLog>("social-events.log");
    return service;
}
