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
    // Must be called before anything is logged. The callback is called later, between two updates of the game. If it
    // gets false, the game calls Start again at the next event.
    virtual void Start(std::function<void(bool ready)> callback) = 0;
    virtual void LogEvent(const std::string& name, const Json& parameters) = 0;
    virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
    virtual void LogScreen(const std::string& name) = 0;
};

// Tests install their own services here.
std::unique_ptr<Analytics>& TheAnalytics();
// Run by the social network. The game starts it only once, and doesn't wait until it is ready before it logs events.
std::unique_ptr<Analytics>& TheSocialAnalytics();
