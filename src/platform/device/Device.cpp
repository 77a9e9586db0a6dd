#include "platform/device/Device.h"

#include <SDL.h>
#include <pwd.h>
#include <spawn.h>
#include <sys/utsname.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <map>
#include <memory>
#include <system_error>
#include <thread>

#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/net/Digest.h"
#include "platform/net/HttpClient.h"
#include "platform/scene/Stage.h"

namespace fs = std::filesystem;

namespace {
fs::path EnvironmentPath(const char* name) {  // "" if it is not set
    const char* value = std::getenv(name);
    return value ? value : "";
}

// Not SDL_OpenURL, because that reports success even if there is no browser. xdg-open fails quickly in that
// case. If it is still running after a quarter of a second, it has probably become the browser.
bool OpenInBrowser(std::string url) {
    constexpr int MaxPolls = 25, PollMilliseconds = 10;
    std::string program = "xdg-open";
    char* arguments[]{program.data(), url.data(), nullptr};
    pid_t process = 0;
    if (posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments, environ) != 0) return false;
    for (int poll = 0, status = 0; poll < MaxPolls; ++poll, SDL_Delay(PollMilliseconds))
        if (waitpid(process, &status, WNOHANG) == process) return status == 0;
    // Waits until the player closes the browser; otherwise a zombie process would remain.
    std::thread([process] { waitpid(process, nullptr, 0); }).detach();
    return true;
}
}  // namespace

fs::path Device::DataFolder() const {
    if (fs::path custom = EnvironmentPath("SKILLET_DATA"); !custom.empty()) return custom;
    fs::path dataHome = EnvironmentPath("XDG_DATA_HOME");
    if (!dataHome.is_absolute()) {
        fs::path home = EnvironmentPath("HOME");
        if (const passwd* user = home.empty() ? getpwuid(getuid()) : nullptr) home = user->pw_dir;
        dataHome = "/" / home / ".local/share";  // in a container, a user may lack a home folder
    }
    return dataHome / "skillet-legend";
}

bool Device::CreateDataFolder() const {
    std::error_code error, ignored;  // some file systems, such as FAT, have no permissions
    // Private, because the local server's database in it holds the id that gives access to the saved game.
    if (fs::create_directories(DataFolder(), error))
        fs::permissions(DataFolder(), fs::perms::owner_all, ignored);
    return !error;
}

fs::path Device::AssetFolder() const {
    if (fs::path custom = EnvironmentPath("SKILLET_ASSETS"); !custom.empty()) return custom;
    static const fs::path found = [] {
        std::unique_ptr<char, void (*)(void*)> program(SDL_GetBasePath(), SDL_free);
        if (program)  // of the installed game, or of the content build
            for (const char* relativePath : {"../share/skillet-legend/assets", "../assets"})
                if (fs::path folder = fs::path(program.get()) / relativePath; fs::exists(folder))
                    return fs::canonical(folder);
        return fs::absolute("build/assets");
    }();
    return found;
}

std::string Device::Id() const {
    // If a new id can't be stored, for example on a full disk, it lasts until the program ends.
    static std::map<fs::path, std::string> newIds;
    fs::path file = DataFolder() / "device-id";
    constexpr size_t UuidLength = 36;
    if (auto id = ReadFile(file); id && id->size() == UuidLength) return *id;
    const std::string& newId = newIds.try_emplace(file, NewUuid()).first->second;
    WriteFileAtomically(file, newId);
    return newId;
}

std::string Device::SystemLanguage() const {
    std::unique_ptr<SDL_Locale, void (*)(void*)> locales(SDL_GetPreferredLocales(), SDL_free);
    std::string language = locales && locales->language ? locales->language : "";
    return language.size() == 2 ? language : "en";  // it may also be "C", which is not a language
}

std::string Device::SystemInfo() const {
    utsname system{};
    uname(&system);
    return std::string(system.sysname) + " " + system.release + " " + system.machine + ", " +
           std::to_string(SDL_GetCPUCount()) + " cores, " + std::to_string(SDL_GetSystemRAM()) + " MB";
}

std::string Device::AppVersion() const { return APP_VERSION; }  // defined in CMakeLists.txt

bool Device::OpenLink(const std::string& url) {
    bool isAllowed = Http().LocalFile(url).has_value();  // a page in the folder that stands in for the web host
    for (const char* scheme : {"https://", "http://", "mailto:"}) isAllowed |= url.starts_with(scheme);
    if (!isAllowed) {
        LogWarning("refused to open " + url + ": neither a web page nor an email address");
        return false;
    }
    // The second click of a double click would open the page again, often only when the player comes back from it:
    // until then, this clock stands still.
    constexpr double DoubleClickSeconds = 0.5;
    static std::string lastUrl;
    static double lastTime = 0;
    const double now = TheStage().realTime;
    if (url == lastUrl && now - lastTime < DoubleClickSeconds) return true;
    if (fakeBrowser) {
        fakeBrowser(url);
    } else if (!OpenInBrowser(url)) {
        LogWarning("cannot open " + url + ": xdg-open is missing or has failed");
        return false;
    }
    lastUrl = url;
    lastTime = now;
    return true;
}

void Device::Quit() { isQuitRequested = true; }

Device& TheDevice() {
    static Device device;
    return device;
}
