// The services that count what players do. Those here are stand-ins for testers: every event becomes a line of events.log or
// social-events.log in the data folder.
#pragma once
#include <functional>
#include <memory>
#include <string>

#include "platform/base/Json.h"

class Statistics {
  public:
    virtual ~Statistics() = default;
    virtual void Start(std::function<void(bool ready)> answer) = 0;  // answers later, between two steps
    virtual void Event(const std::string& name, const Json& parameters) = 0;
    virtual void Property(const std::string& name, const std::string& value) = 0;  // of the player
    virtual void Screen(const std::string& name) = 0;
};

std::unique_ptr<Statistics>& TheStatistics();  // a test puts its own there
std::unique_ptr<Statistics>& TheSocialStatistics();  // of the social network: purchases, and how often some things happen
