#include "platform/base/Log.h"

#include <cstdio>
#include <mutex>

namespace {
std::mutex guard;
std::vector<std::string> errors;

void Write(const char* kind, const std::string& text) {
    std::lock_guard lock(guard);
    std::fprintf(stderr, "%s%s\n", kind, text.c_str());
}
}

void Log(const std::string& text) { Write("", text); }
void LogWarning(const std::string& text) { Write("warning: ", text); }

void LogError(const std::string& text) {
    Write("error: ", text);
    std::lock_guard lock(guard);
    errors.push_back(text);
}

std::vector<std::string> TakeLoggedErrors() {
    std::lock_guard lock(guard);
    return std::exchange(errors, {});
}
