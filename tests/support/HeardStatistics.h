// Records the analytics events that the game sends.
#pragma once
#include "platform/peers/Statistics.h"

struct Heard {
    std::vector<std::string> events;
    std::function<void(bool)> start;
};

// Keeps only a reference, so the Heard must outlive it.
class Listener : public Statistics {
  public:
    explicit Listener(Heard& target) : recorded(target) {}
    // Stores the callback without calling it, so the test decides when and with which value it
    // runs.
    void Start(std::function<void(bool)> callback) override { recorded.start = std::move(callback); }
    void Event(const std::string& name, const Json& parameters) override {
        recorded.events.push_back(name + " " + parameters.Write());
    }
    void Property(const std::string& name, const std::string& value) override {
        // Shares one list with events and screens, in call order: "level" and "3" become
        // "level=3".
        recorded.events.push_back(name + "=" + value);
    }
    void Screen(const std::string& name) override { recorded.events.push_back(name); }

  private:
    Heard& recorded;
};
