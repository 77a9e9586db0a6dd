// The game's main program: opens the player's saved game and the first scene, then runs the main loop until he quits.
// For its options see start/CommandLine.cpp.
#include <SDL.h>
#include <fcntl.h>
#include <sys/file.h>

#include <cstdio>

#include "platform/device/Device.h"
#include "platform/device/Window.h"
#include "platform/draw/Pictures.h"
#include "platform/net/HttpClient.h"
#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
#include "start/CommandLine.h"
#include "start/Services.h"
#include "state/GameSetting.h"

namespace {
// Rounds the time since the last frame to a whole number of steps if it is close, because the screen refreshes evenly
// but the clock is read with some jitter. The next frame gets the difference, so that the game's clocks don't drift.
double RoundToSteps(double seconds, double& remainder) {
    seconds += std::exchange(remainder, 0);
    double rounded = std::round(seconds / StepSeconds) * StepSeconds;
    if (std::abs(seconds - rounded) > 0.003) return seconds;
    remainder = seconds - rounded;
    return rounded;
}

// Two running games would overwrite each other's progress, so the second one stops here.
void OpenStore() {
    std::filesystem::path folder = TheDevice().DataFolder();
    std::filesystem::create_directories(folder);
    int gate = open((folder / "running").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);  // released when the program ends
    if (gate >= 0 && flock(gate, LOCK_EX | LOCK_NB) != 0)
        throw std::runtime_error("the game is open already");
    Storage().Open(folder / "values");
}

void RunMainLoop() {
    using Clock = std::chrono::steady_clock;
    auto secondsSince = [](Clock::time_point start) {
        return std::chrono::duration<double>(Clock::now() - start).count();
    };
    Window& window = TheWindow();
    double remainder = 0, idleSeconds = 0;
    TheStage().Step();  // so that the first frame shows everything in its place
    for (auto last = Clock::now(); !TheDevice().wantsToQuit;) {
        if (window.HandleEvents()) idleSeconds = 0;
        if (window.IsHidden()) {
            if (!TheDevice().wantsToQuit) SDL_WaitEventTimeout(nullptr, 1000);  // sleeps until the next event
            Http().Step();                                                      // downloads go on meanwhile
            last = Clock::now();
            continue;
        }
        double elapsed = secondsSince(last);
        last = Clock::now();
        TheStage().Frame(RoundToSteps(elapsed, remainder));
        window.frameTimes.steps = static_cast<float>(secondsSince(last) * 1000);
        Storage().Step(static_cast<float>(elapsed));
        // In a paused level only passers-by move, so every third frame is enough. Any input restores the full rate.
        idleSeconds += elapsed;
        const bool isResting = GameSetting.isPauseGame && idleSeconds > 1 && TheStage().steps % 3 != 0;
        const bool hasChanged = !isResting && window.DrawIfChanged();
        if (hasChanged) window.Present();
        if (double spare = StepSeconds - secondsSince(last); !(hasChanged && window.HasVsync()) && spare > 0)
            SDL_Delay(static_cast<Uint32>(spare * 1000 + 0.5));
    }
}
}

int main(int count, char** arguments) try {
    CommandLine options({arguments + 1, arguments + count});
    if (options.WantsHelp()) return std::fputs(CommandLine::Help, stdout), 0;
    if (!options.WantsPicture()) OpenStore();
    StartServices();
    TheStage().prepare = Pictures::ReadAhead;
    options.Begin();
    if (options.WantsPicture()) options.TakePicture();
    else RunMainLoop();
    TheStage().Close();  // screens pay the rewards they still owe the player
    for (auto& call : TheDevice().onQuit) Stage::Guard(nullptr, call);
    std::fflush(nullptr);
    std::_Exit(0);  // no destructors: objects that still exist would use services that are gone
} catch (const std::exception& error) {
    std::fprintf(stderr, "Skillet Legend: %s\n", error.what());
    return 1;
}
