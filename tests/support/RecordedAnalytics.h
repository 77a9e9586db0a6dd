// Records the analytics events that the game sends.
#pragma once
#include "platform/services/Analytics.h"

struct RecordedEvents {
    std::vector<std::string> events;
    std::function<void(bool)> start;  // reports whether analytics could start
};

class Listener : public Analytics {
  public:
    explicit Listener(RecordedEvents& target) : recorded(target) {}
    void Start(std::function<void(bool)> callback) override { recorded.start = std::move(callback); }
    void LogEvent(const std::string& name, const Json& parameters) override {
        recorded.events.push_back(name + " " + parameters.Serialize());
    }
    void SetUserProperty(const std::string& name, const std::string& value) override {
        recorded.events.push_back(name + "=" + value);
    }
    void LogScreen(const std::string& name) override { recorded.events.push_back(name); }

  private:
    RecordedEvents& recorded;
};
