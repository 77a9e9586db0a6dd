// Sets an environment variable and restores it at the end of the scope. Uses SDL_setenv, because newer versions of SDL
// have a copy of the environment, which setenv doesn't change.
#pragma once
#include <SDL.h>

#include <cstdlib>
#include <string>

class ScopedEnvVar {
  public:
    ScopedEnvVar(const char* variable, const std::string& value)
        : name(variable), previous(std::getenv(variable) ? std::getenv(variable) : "") {
        SDL_setenv(name, value.c_str(), 1);
    }
    ~ScopedEnvVar() {
        SDL_setenv(name, previous.c_str(), 1);
        if (previous.empty()) unsetenv(name);
    }

  private:
    const char* name;
    std::string previous;  // the value to restore; "": the variable is removed instead
};
