// Records the analytics events that the game sends.
#pragma once
#include "platform/peers/Statistics.h"

struct Heard {
    std::vector<std::string> events;
    std::function<void(bool)> start;
};

class Listener : public Statistics {
  public:
    explicit Listener(Heard& into) : heard(into) {}
    void Start(std::function<void(bool)> answer) override { heard.start = std::move(answer); }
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
