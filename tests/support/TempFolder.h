// A temporary folder, deleted at the end of the scope.
#pragma once
#include <unistd.h>

#include <filesystem>
#include <string>

class TempFolder {
  public:
    TempFolder() { std::filesystem::create_directories(path); }
    ~TempFolder() { std::filesystem::remove_all(path); }
    // A copy would delete the folder while the original still uses it.
    TempFolder(const TempFolder&) = delete;
    std::filesystem::path operator/(const std::filesystem::path& name) const { return path / name; }

    // The process ID separates test programs that run at the same time; the counter separates the
    // folders of one process.
    const std::filesystem::path path =
        std::filesystem::temp_directory_path() /
        ("skillet-test-" + std::to_string(getpid()) + "-" + std::to_string(++count));

  private:
    static inline int count = 0;
};
