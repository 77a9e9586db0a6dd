// The game's main program: opens the player's saved game and the first scene, then runs the main loop until the
// player quits. The options are described in start/CommandLine.cpp.
#include <SDL.h>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cmath>
#include <csignal>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <stdexcept>
#include <string_view>
#include <system_error>
#include <thread>
#include <utility>

#include "level/HeartTimeLest.h"
#include "level_ui/TopBar.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/device/Window.h"
#include "platform/draw/Pictures.h"
#include "platform/net/HttpClient.h"
#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
#include "popups/UIPopup.h"
#include "start/CommandLine.h"
#include "start/Services.h"
#include "state/GameSetting.h"

namespace {
// If the time since the last frame is nearly one or more whole simulation steps, rounds it: the screen refreshes
// evenly, but the measured times jitter. Adds the difference to the next frame, so that the clocks don't drift.
double RoundToSteps(double seconds, double& remainder) {
    constexpr double MaxJitter = 0.003;  // seconds
    seconds += std::exchange(remainder, 0);
    double rounded = std::max(1.0, std::round(seconds / StepSeconds)) * StepSeconds;
    if (std::abs(seconds - rounded) > MaxJitter) return seconds;
    remainder = seconds - rounded;
    return rounded;
}

// Keeps what the game logs, and the log of the last start, in files that support can ask for.
void OpenLogFile(const std::filesystem::path& folder) {
    std::error_code ignored;  // at the first start, there is no log yet
    std::filesystem::rename(folder / "log.txt", folder / "log-previous.txt", ignored);
    AlsoLogTo(folder / "log.txt");
    Log("Skillet Legend " + TheDevice().AppVersion() + ", " + TheDevice().SystemInfo());
}

// Throws if the game is already running, because two instances would overwrite each other's progress.
void OpenStorage() {
    std::filesystem::path folder = TheDevice().DataFolder();
    if (!TheDevice().CreateDataFolder())
        throw std::runtime_error("cannot create the folder " + folder.string());
    // Stays open and locked until the program ends. If the file can't be opened, or the disk has no locks, as some
    // network disks, the game runs without a lock.
    int lockFile = open((folder / "running").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
    if (lockFile >= 0 && flock(lockFile, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK)
        throw std::runtime_error("the game is already running");
    OpenLogFile(folder);
    Storage().Open(folder / "values");
}

// How long the computer has slept since it was started: only the first of these clocks counts that time.
int64_t SecondsAsleep() {
    timespec sinceStart{}, awake{};
    clock_gettime(CLOCK_BOOTTIME, &sinceStart);
    clock_gettime(CLOCK_MONOTONIC, &awake);
    return sinceStart.tv_sec - awake.tv_sec;
}

void RunMainLoop() {
    using SteadyClock = std::chrono::steady_clock;
    auto secondsSince = [](SteadyClock::time_point start) {
        return std::chrono::duration<double>(SteadyClock::now() - start).count();
    };
    Window& window = TheWindow();
    double remainder = 0, idleSeconds = 0, unattendedSeconds = 0;
    int64_t secondsAsleep = SecondsAsleep();
    TheStage().Step();  // lays out the first scene before it is drawn
    for (auto frameStart = SteadyClock::now(); !TheDevice().isQuitRequested;) {
        if (window.HandleEvents()) idleSeconds = unattendedSeconds = 0;
        // After a laptop was closed, the screen may still be locked.
        const int64_t secondsAsleepBefore = std::exchange(secondsAsleep, SecondsAsleep());
        if (secondsAsleep > secondsAsleepBefore + 1) window.WaitForPlayer();  // 1 allows for rounding
        if (window.IsInBackground()) {
            // It may still be in view. If the desktop has resized it, one step lays out the scene again.
            if (TheStage().Root().size != TheDevice().canvasSize) TheStage().Step();
            if (window.DrawIfChanged()) window.Present();
            // Sleeps until the next event, but continues downloads as often as in the foreground.
            if (!TheDevice().isQuitRequested) SDL_WaitEventTimeout(nullptr, Http().HasRequests() ? 16 : 1000);
            Http().Step();
            // A response may have redeemed a gift code, and the game may be killed before the player returns.
            Storage().WriteWhenDue(static_cast<float>(secondsSince(frameStart)));
            frameStart = SteadyClock::now();
            continue;
        }
        double elapsed = secondsSince(frameStart);
        frameStart = SteadyClock::now();
        TheStage().RunFrame(RoundToSteps(elapsed, remainder));
        window.frameTimes.stepMilliseconds = static_cast<float>(secondsSince(frameStart) * 1000);
        Storage().WriteWhenDue(static_cast<float>(elapsed));  // writes recent changes to disk
        idleSeconds += elapsed;
        // The player was called away or has locked the screen: some screen locks don't take the focus from the window.
        constexpr double MaxUnattendedSeconds = 15;  // even slow players tap more often, and most guests wait longer
        const bool isGuestWaiting = TopBar::IsPlayerCooking() && LeastPatientGuest();
        unattendedSeconds = isGuestWaiting ? unattendedSeconds + elapsed : 0;
        if (unattendedSeconds > MaxUnattendedSeconds) {
            window.WaitForPlayer();
            // Opens the pause menu. Otherwise, a player who was only watching would see a kitchen that has frozen.
            for (int step = 0; step < 60; ++step) TheStage().Step();
        }
        // Hardly anything moves while the pause menu is open, so every third frame is enough until there is input.
        const bool skipsFrame = GameSetting.isPauseGame && idleSeconds > 1 && TheStage().stepCount % 3 != 0;
        const bool hasChanged = !skipsFrame && window.DrawIfChanged();
        if (hasChanged) window.Present();
        // With vsync, Present() has already waited for the screen. If that refreshes more than 60 times a second, the
        // next step may not be due yet; then the next round draws nothing and waits here.
        if (hasChanged && window.HasVsync()) continue;
        const double secondsToNextStep = TheStage().SecondsToNextStep() - remainder - secondsSince(frameStart);
        std::this_thread::sleep_for(std::chrono::duration<double>(secondsToNextStep));
    }
}

// False for scripts, which would wait for somebody to close a message: they pass options or ask for no window.
bool IsFromDesktop(int argc) {
    const char* variable = std::getenv("SDL_VIDEODRIVER");
    const std::string_view driver = variable ? variable : "";
    return argc == 1 && driver != "offscreen" && driver != "dummy" && !isatty(STDIN_FILENO);
}
}

int main(int argc, char** argv) try {
    SDL_SetHint(SDL_HINT_APP_NAME, "Skillet Legend");  // for the desktop's sound and power settings
    CommandLine options(argc, argv);
    if (options.WantsHelp()) {
        std::fputs(CommandLine::HelpText, stdout);
        return 0;
    }
    // A screenshot uses a new game, which is only kept in memory.
    if (!options.WantsScreenshot()) OpenStorage();
    StartServices();
    TheStage().preload = Pictures::Preload;
    options.OpenFirstScene();
    // Closing the terminal in which the game was started ends it properly: SDL handles SIGTERM. Under nohup, which
    // ignores the signal, the game runs on.
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    if (options.WantsScreenshot()) options.SaveScreenshot();
    else RunMainLoop();
    TheStage().Close();  // screens grant their pending rewards
    // An exception in one of these calls is logged and doesn't prevent the others.
    for (auto& call : TheDevice().onQuit) Stage::CallAndLogErrors(nullptr, call);
    std::fflush(nullptr);
    std::_Exit(0);  // skips the destructors of global objects, which could use services that are already destroyed
} catch (const std::exception& error) {
    Log(std::string("Skillet Legend: ") + error.what());
    if (IsFromDesktop(argc))  // the player sees nothing that the game prints
        SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Skillet Legend", error.what(), nullptr);
    return 1;
}
