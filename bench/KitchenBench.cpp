// Measures for each kitchen how long it takes to open, and how long a frame takes in its busiest minute.
#include <benchmark/benchmark.h>

#include "app/LevelSetup.h"
#include "app/Packs.h"
#include "platform/device/Window.h"
#include "platform/scene/SceneLoader.h"
#include "state/ConnectDB.h"
#include "state/Restaurants.h"
#include "support/Cook.h"
#include "support/KitchenShift.h"

namespace {
void OpenWindow() {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    TheWindow().Open(1280, 720);
}

// Measures from reading the files to the first frame. The scene and its sprite sheets are loaded again each time.
void OpenKitchen(benchmark::State& state) {
    const Restaurant& kitchen = *FindRestaurant(static_cast<int>(state.range(0)));
    OpenWindow();
    Packs::UseBuildOutput();
    ConnectDB.Connect();
    const std::string sceneName = SceneLoader::SceneList().at(kitchen.scene);
    for (auto _ : state) {
        TheWindow().RecreateContext();
        SceneLoader::ClearCache();
        PrepareLevel(kitchen.id, kitchen.lastLevel, 1);
        TheStage().Open(sceneName);
        TheStage().Step();
        TheWindow().Draw();
        TheWindow().FinishDrawing();
    }
    state.SetLabel(std::string(kitchen.theme));
    TheStage().Close();
}
BENCHMARK(OpenKitchen)->DenseRange(1, 11)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);

// The "CPU" column is the work of the game's own thread.
void BusyKitchen(benchmark::State& state) {
    const Restaurant& kitchen = *FindRestaurant(static_cast<int>(state.range(0)));
    OpenWindow();
    KitchenShift shift(kitchen.id, kitchen.lastLevel, 2);
    const double start = TheStage().realTime;
    Cook(shift, 1.1s).PlayUntil([&] { return TheStage().realTime - start > 45; }, 60s);
    for (int i = 0; i < 60; ++i)
        TheStage().Step(), TheWindow().Draw(), TheWindow().FinishDrawing();  // until all sprite sheets are loaded
    for (auto _ : state) {
        TheStage().Step();
        TheWindow().Draw();
        TheWindow().FinishDrawing();
    }
    state.SetLabel(std::string(kitchen.theme));
}
BENCHMARK(BusyKitchen)->DenseRange(1, 11)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(300);
}
