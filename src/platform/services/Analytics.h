// Interface to an analytics service. The default implementation writes every event as a line to events.log or
// social-events.log in the data folder, where testers can read it.
#pragma once
#include <functional>
#include <memory>
#include <string>

#include "platform/base/Json.h"

class Analytics {
  public:
    virtual ~Analytics() = default;
    // Must be called before anything is logged. The callback is called later, between two updates of the game.
    virtual void Start(std::function<void(bool ready)> callback) = 0;
    virtual void LogEvent(const std::string& name, const Json& parameters) = 0;
    virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
    virtual void LogScreen(const std::string& name) = 0;
};

// Tests install their own services here.
std::unique_ptr<Analytics>& TheAnalytics();
std::unique_ptr<Analytics>& TheSocialAnalytics();  // run by the social network
