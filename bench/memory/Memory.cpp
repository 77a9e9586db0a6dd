// Prints how much memory the game uses in each scene, and its peak on the way there:
//     SDL_VIDEODRIVER=offscreen memory [LEVELS]
// Opens the title and the map, then LEVELS levels (10 by default) of the first three kitchens, returning to the map
// after each.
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
int MegabytesInStatus(const char* field) {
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
        TheStage().RunFrame(StepSeconds);
        TheWindow().Draw();
        TheWindow().FinishDrawing();
        if (Uint64 elapsed = SDL_GetTicks64() - start; elapsed < 16)
            SDL_Delay(static_cast<Uint32>(16 - elapsed));
    }
}

void Report(const std::string& scene) {
    std::printf("%-12s %4d MB, peak on the way there %4d MB\n", scene.c_str(), MegabytesInStatus("VmRSS:"),
                MegabytesInStatus("VmHWM:"));
    std::fflush(stdout);
    std::ofstream("/proc/self/clear_refs") << 5;  // restarts the peak measurement
}

void WaitForScene(const std::string& scene) {
    for (int i = 0; i < 60 && (ProcessLoading::IsLoading() || TheStage().SceneName() != scene); ++i)
        Play(0.5);
    Play(6);  // until popups have opened and unused memory is freed
    Report(TheStage().SceneName());
}
}

int main(int argumentCount, char** arguments) {
    Storage().Batch([] {
        for (auto [key, value] : {std::pair{"FirstInteraction", 1}, {"Levels1", 50}, {"TutorialMap", 1}})
            Storage().SetInt(key, value);
    });
    StartServices();
    TheStage().preload = Pictures::Preload;
    TheWindow().Open(1280, 720);
    TheStage().Open("Loading");
    Play(1);
    Report("title");
    WaitForScene("Map1");
    const int levelCount = argumentCount > 1 ? std::atoi(arguments[1]) : 10;
    for (int i = 0; i < levelCount; ++i) {
        const Restaurant& kitchen = Restaurants[i % 3];
        PlayLevel(kitchen.id, kitchen.firstLevel + 7, 1);
        WaitForScene(SceneLoader::SceneList()[kitchen.scene]);
        ProcessLoading::StartLoading(Worlds[0].scene);
        WaitForScene("Map1");
    }
    TheStage().Close();
}
