// Sets an environment variable and restores it at the end of the scope.
#pragma once
#include <cstdlib>
#include <string>

class ScopedEnvVar {
  public:
    ScopedEnvVar(const char* variable, const std::string& value)
        : name(variable), previous(std::getenv(variable) ? std::getenv(variable) : "") {
        setenv(name, value.c_str(), 1);
    }
    ~ScopedEnvVar() {
        if (previous.empty()) unsetenv(name);
        else setenv(name, previous.c_str(), 1);
    }

  private:
    const char* name;
    std::string previous;  // the value to restore; "": the variable is removed instead
};
