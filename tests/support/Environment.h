// Sets an environment variable and restores it at the end of the scope.
#pragma once
#include <cstdlib>
#include <string>

class Environment {
  public:
    Environment(const char* its, const std::string& value)
        : name(its), before(std::getenv(its) ? std::getenv(its) : "") {
        setenv(name, value.c_str(), 1);
    }
    ~Environment() {
        if (before.empty()) unsetenv(name);
        else setenv(name, before.c_str(), 1);
    }

  private:
    const char* name;
    std::string before;
};
