#include "platform/base/Log.h"

#include <cstdio>
#include <ctime>
#include <fstream>
#include <iomanip>
#include <ios>
#include <mutex>
#include <utility>

namespace {
constexpr std::streamoff MaxFileBytes = 10 << 20;  // a fault that repeats in every step must not fill the disk
std::mutex mutex;
std::ofstream file;
std::vector<std::string> errors;  // collected for tests, which fetch them with TakeLoggedErrors

void Write(const char* prefix, const std::string& text) {
    std::lock_guard lock(mutex);
    std::fprintf(stderr, "%s%s\n", prefix, text.c_str());
    if (!file.is_open() || file.tellp() >= MaxFileBytes) return;
    // The time zone lets support find the same moment in the logs of the servers.
    const std::time_t now = std::time(nullptr);
    std::tm parts{};
    file << std::put_time(localtime_r(&now, &parts), "%F %T %z  ") << prefix << text << std::endl;
}
}

void Log(const std::string& text) { Write("", text); }
void LogWarning(const std::string& text) { Write("warning: ", text); }

void AlsoLogTo(const std::filesystem::path& newFile) {
    std::lock_guard lock(mutex);
    file = std::ofstream(newFile);
}

void LogError(const std::string& text) {
    Write("error: ", text);
    std::lock_guard lock(mutex);
    errors.push_back(text);
}

std::vector<std::string> TakeLoggedErrors() {
    std::lock_guard lock(mutex);
    return std::exchange(errors, {});
}
