// Prints how much memory the game uses where players spend their time, and its peak on the way there:
//     SDL_VIDEODRIVER=offscreen memory [LEVELS]
// Follows a player who knows the first kitchens: title and map, then ten times a level and back to its map.
#include <SDL.h>

#include <cstdio>
#include <filesystem>
#include <fstream>

#include "app/LevelSetup.h"
#include "app/ProcessLoading.h"
#include "platform/device/Window.h"
#include "platform/draw/Pictures.h"
#include "platform/scene/SceneLoader.h"
#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
#include "start/Services.h"
#include "state/Restaurants.h"

namespace {
int Megabytes(const char* field) {
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;)
        if (long kilobytes = 0; word == field && status >> kilobytes)
            return static_cast<int>(kilobytes / 1024);
    return 0;
}

void Play(double seconds) {
    for (int i = 0; i < seconds * 60; ++i) {
        const Uint64 start = SDL_GetTicks64();
        TheWindow().HandleEvents();
        TheStage().Frame(StepSeconds);
        TheWindow().Draw();
        TheWindow().Finish();
        if (Uint64 took = SDL_GetTicks64() - start; took < 16) SDL_Delay(static_cast<Uint32>(16 - took));
    }
}

void Report(const std::string& place) {
    std::printf("%-12s %4d MB, on the way there %4d MB\n", place.c_str(), Megabytes("VmRSS:"),
                Megabytes("VmHWM:"));
    std::fflush(stdout);
    std::ofstream("/proc/self/clear_refs") << 5;  // restarts the peak measurement
}

void ArriveAt(const std::string& scene) {
    for (int i = 0; i < 60 && (ProcessLoading::IsLoading() || TheStage().SceneName() != scene); ++i)
        Play(0.5);
    Play(6);  // until popups have sprung in and freed memory has been returned
    Report(TheStage().SceneName());
}
}

int main(int count, char** arguments) {
    Storage().Batch([] {
        for (auto [key, value] : {std::pair{"FirstInteraction", 1}, {"Levels1", 50}, {"TutorialMap", 1}})
            Storage().SetInt(key, value);
    });
    StartServices();
    TheStage().prepare = Pictures::ReadAhead;
    TheWindow().Open(1280, 720);
    TheStage().Open("Loading");
    Play(1);
    Report("title");
    ArriveAt("Map1");
    for (int level = 0; level < (count > 1 ? std::atoi(arguments[1]) : 10); ++level) {
        const Restaurant& kitchen = Restaurants[level % 3];
        PlayLevel(kitchen.id, kitchen.firstLevel + 7, 1);
        ArriveAt(SceneLoader::SceneList()[kitchen.scene]);
        ProcessLoading::StartLoading(Worlds[0].scene);
        ArriveAt("Map1");
    }
    TheStage().Close();
}
