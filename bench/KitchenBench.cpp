// Measures for each restaurant how long it takes to open, and how long a frame takes while it is full of guests.
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <string>

#include "FreeSpriteSheets.h"
#include "app/LevelSetup.h"
#include "app/Packs.h"
#include "platform/device/Window.h"
#include "platform/scene/SceneLoader.h"
#include "state/ConnectDB.h"
#include "state/Restaurants.h"
#include "support/KitchenBot.h"
#include "support/KitchenShift.h"

namespace {
constexpr int FirstRestaurant = 1, LastRestaurant = 11;

void OpenWindow() {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    TheWindow().Open(1280, 720);
}

// Measures from reading the files to the first frame. The scene and its sprite sheets are loaded again each time.
void OpenKitchen(benchmark::State& state) {
    const Restaurant& restaurant = *FindRestaurant(static_cast<int>(state.range(0)));
    OpenWindow();
    Packs::UseBuildOutput();
    ConnectDB.Connect();
    const std::string sceneName = SceneLoader::SceneList().at(restaurant.scene);
    for (auto _ : state) {
        state.PauseTiming();
        FreeSpriteSheets();
        SceneLoader::ClearCache();
        state.ResumeTiming();
        constexpr int Star = 1;
        LoadLevel(restaurant.id, restaurant.lastLevel, Star);
        TheStage().Open(sceneName);
        TheStage().Step();
        TheWindow().Draw();
        TheWindow().FinishDrawing();
    }
    state.SetLabel(std::string(restaurant.theme));
    TheStage().Close();
}
BENCHMARK(OpenKitchen)
    ->DenseRange(FirstRestaurant, LastRestaurant)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->Iterations(5);

// Plays 45 seconds of a level, so that guests and food fill the kitchen, then measures. The "CPU" column is the
// work of the game's own thread.
void BusyKitchen(benchmark::State& state) {
    const Restaurant& restaurant = *FindRestaurant(static_cast<int>(state.range(0)));
    OpenWindow();
    constexpr int Star = 2;
    KitchenShift shift(restaurant.id, restaurant.lastLevel, Star);
    const double start = TheStage().realTime;
    constexpr KitchenBot::Seconds TimeBetweenTaps = 1.1s, Timeout = 60s;
    KitchenBot(shift, TimeBetweenTaps).PlayUntil([&] { return TheStage().realTime - start > 45; }, Timeout);
    for (int i = 0; i < 60; ++i) {  // until all sprite sheets are loaded
        TheStage().Step();
        TheWindow().Draw();
        TheWindow().FinishDrawing();
    }
    for (auto _ : state) {
        TheStage().Step();
        TheWindow().Draw();
        TheWindow().FinishDrawing();
    }
    state.SetLabel(std::string(restaurant.theme));
}
BENCHMARK(BusyKitchen)
    ->DenseRange(FirstRestaurant, LastRestaurant)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->Iterations(300);
}
