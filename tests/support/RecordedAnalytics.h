// Records what the game sends to the analytics service: events, user properties and the names of screens.
#pragma once
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "platform/services/Analytics.h"

struct RecordedEvents {
    // An event is recorded as "name {parameters}", a user property as "name=value", a screen as its name.
    std::vector<std::string> events;
    std::function<void(bool)> startCallback;  // tests call it with true to tell the game that analytics is ready
};

class RecordedAnalytics : public Analytics {
  public:
    explicit RecordedAnalytics(RecordedEvents& target) : recorded(target) {}
    void Start(std::function<void(bool)> callback) override { recorded.startCallback = std::move(callback); }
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
