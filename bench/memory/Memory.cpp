// Prints how much memory the game uses in each scene, and its peak while the scene was loading:
//     SDL_VIDEODRIVER=offscreen memory [COUNT]
// Opens the title and the map, then COUNT levels (10 by default) of the first three restaurants in turn,
// returning to the map after each. Nobody plays them.
#include <SDL.h>

#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <string>
#include <utility>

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
// A value from the kernel's description of this process, such as "VmRSS:", the memory in use.
int MegabytesInStatus(const char* field) {
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;)
        if (long kilobytes = 0; word == field && status >> kilobytes)
            return static_cast<int>(kilobytes / 1024);
    return 0;
}

// Runs the game at normal speed.
void RunFor(double seconds) {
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
    std::printf("%-12s %4d MB, peak while loading %4d MB\n", scene.c_str(), MegabytesInStatus("VmRSS:"),
                MegabytesInStatus("VmHWM:"));
    std::fflush(stdout);
    std::ofstream("/proc/self/clear_refs") << 5;  // restarts the peak measurement
}

void ReportScene(const std::string& scene) {  // as soon as it has opened
    for (int i = 0; i < 60 && (ProcessLoading::IsLoading() || TheStage().SceneName() != scene); ++i)
        RunFor(0.5);
    RunFor(6);  // until popups have opened and unused memory is freed
    Report(TheStage().SceneName());
}
}

int main(int argumentCount, char** arguments) {
    Storage().Batch([] {  // a player at level 50 who has seen the tutorial of the map
        for (auto [key, value] : {std::pair{"FirstInteraction", 1}, {"Levels1", 50}, {"TutorialMap", 1}})
            Storage().SetInt(key, value);
    });
    StartServices();
    TheStage().preload = Pictures::Preload;
    TheWindow().Open(1280, 720);
    TheStage().Open("Loading");
    RunFor(1);
    Report("title");
    ReportScene("Map1");
    const int levelCount = argumentCount > 1 ? std::atoi(arguments[1]) : 10;
    for (int i = 0; i < levelCount; ++i) {
        const Restaurant& restaurant = Restaurants[i % 3];
        PlayLevel(restaurant.id, restaurant.firstLevel + 7, 1);  // its eighth level, first star
        ReportScene(SceneLoader::SceneList()[restaurant.scene]);
        ProcessLoading::StartLoading(Worlds[0].scene);
        ReportScene("Map1");
    }
    TheStage().Close();
}
