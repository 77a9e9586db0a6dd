// Keeps the tests away from the developer's own saved game and from the public servers: each run uses a data folder of its
// own, whose settings name no server, and deletes it.
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>
#include <system_error>

namespace {
struct OwnDataFolder {
    const std::filesystem::path path =
        std::filesystem::temp_directory_path() / ("skillet-data-" + std::to_string(getpid()));
    const pid_t creator = getpid();  // some tests start child processes, which must not delete the folder

    OwnDataFolder() {
        setenv("SKILLET_DATA", path.c_str(), 1);
        std::filesystem::create_directories(path);
        std::ofstream(path / "settings.json") << R"({"webAddress": "", "serverAddress": ""})";
        // Without this, SDL would turn Ctrl+C into an event, which only the game's own main loop reads.
        setenv("SDL_NO_SIGNAL_HANDLERS", "1", 1);
    }
    ~OwnDataFolder() {
        std::error_code error;
        if (getpid() == creator) std::filesystem::remove_all(path, error);
    }
} folder;
}
