// The service that counts what players do. The one here is a stand-in for testers: every event becomes a line of
// events.log in the data folder.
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
