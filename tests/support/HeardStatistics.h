// Records the analytics events that the game sends.
#pragma once
#include "platform/peers/Statistics.h"

struct Heard {
    std::vector<std::string> events;
    std::function<void(bool)> start;
};

class Listener : public Statistics {
  public:
    explicit Listener(Heard& target) : heard(target) {}
    void Start(std::function<void(bool)> callback) override { heard.start = std::move(callback); }
    void Event(const std::string& name, const Json& parameters) override {
        heard.events.push_back(name + " " + parameters.Write());
    }
    void Property(const std::string& name, const std::string& value) override {
        heard.events.push_back(name + "=" + value);
    }
    void Screen(const std::string& name) override { heard.events.push_back(name); }

  private:
    Heard& heard;
};
