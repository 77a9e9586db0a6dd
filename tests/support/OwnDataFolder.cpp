// Tests never touch the data of whoever runs them: each run of the program keeps its own, and no longer than it runs.
#include <unistd.h>

#include <filesystem>

namespace {
struct OwnDataFolder {
    const std::filesystem::path path =
        std::filesystem::temp_directory_path() / ("skillet-data-" + std::to_string(getpid()));
    const pid_t owner = getpid();

    OwnDataFolder() { setenv("SKILLET_DATA", path.c_str(), 1); }
    ~OwnDataFolder() {
        std::error_code error;
        if (getpid() == owner) std::filesystem::remove_all(path, error);
    }
} folder;
}
