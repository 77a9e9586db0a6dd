// Measures real drawing: each frame is finished before the next one begins. "Sprites" can be compared with LÖVE,
// a 2D game engine. Run this on the same machine:
//   SDL_VIDEODRIVER=offscreen love bench/love
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdint>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>
#include <thread>
#include <vector>

#include "FreeSpriteSheets.h"
#include "app/Packs.h"
#include "platform/device/Device.h"
#include "platform/device/Window.h"
#include "platform/draw/Pictures.h"
#include "platform/scene/SceneLoader.h"
#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "popups/UIPopup.h"
#include "state/ConnectDB.h"
#include "state/GameSetting.h"
#include "state/Missions.h"

namespace {
void OpenWindow() {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    TheWindow().Open(1280, 720);
    Packs::UseBuildOutput();
}

// Writes a sprite sheet with one picture, a disc with a soft edge, and registers it as "bench/disc".
void CreateDiscPicture() {
    auto folder = TheDevice().DataFolder() / "bench";
    Pixels disc{64, 64, {}};
    for (int i = 0; i < 64 * 64; ++i) {
        float distance = std::hypot(static_cast<float>(i % 64) - 31.5f, static_cast<float>(i / 64) - 31.5f);
        float coverage = std::clamp((31 - distance) / 6, 0.0f, 1.0f) * 255;
        for (float channel : {1.0f, 0.5f, 0.7f, 1.0f})
            disc.rgba.push_back(static_cast<uint8_t>(channel * coverage));
    }
    SavePng(disc, folder / "disc.png");
    std::filesystem::create_directories(folder / "pictures");
    std::ofstream(folder / "pictures/bench.json") << R"({"pages": ["disc.png"], "pictures": {"bench/disc":
        {"page": 0, "at": [0, 0], "size": [64, 64], "anchor": [32, 32], "scale": 1}}})";
    Pictures::AddPack(folder);
}

// Moves a disc along a curve that depends on its number.
struct CurvedFlight : Component {
    float phase = 0, number = 0;
    void OnUpdate() override {
        float t = static_cast<float>(TheStage().gameTime) + phase;
        node().position = {560 * std::cos(t + number), 300 * std::sin(t * 1.3f + number * 0.7f)};
    }
};

void Sprites(benchmark::State& state) {
    OpenWindow();
    CreateDiscPicture();
    for (int i = 0; i < state.range(0); ++i) {
        Node& node = TheStage().Root().AddChild("disc");
        node.Add<Image>().SetPicture("bench/disc");
        auto& flight = node.Add<CurvedFlight>();
        flight.number = static_cast<float>(i);
        flight.phase = flight.number * 0.37f;
    }
    for (auto _ : state) {
        TheStage().Step();
        TheWindow().Draw();
        TheWindow().FinishDrawing();
    }
    TheStage().Close();
}
BENCHMARK(Sprites)->Arg(2000)->Unit(benchmark::kMillisecond)->UseRealTime();

// Text is rendered to a texture once. A number that counts up has to be rendered again for each frame.
void CountingNumbers(benchmark::State& state) {
    OpenWindow();
    std::vector<Text*> numbers;
    for (int i = 0; i < state.range(0); ++i) {
        auto& text = TheStage().Root().AddChild("number").Add<Text>();
        text.outline = {0.2f, 0.1f, 0.1f, 1};
        text.fontSize = 32;
        numbers.push_back(&text);
    }
    int count = 10000;
    for (auto _ : state) {
        for (Text* text : numbers) text->SetText(std::to_string(++count));
        TheWindow().Draw();
        TheWindow().FinishDrawing();
    }
    TheStage().Close();
}
BENCHMARK(CountingNumbers)->Arg(1)->Arg(10)->Unit(benchmark::kMillisecond)->UseRealTime();

// The finished resort shows more pictures at once than any other scene. Each job rebuilds one piece of it, in one of
// three styles.
void FinishResort() {
    for (int piece = 1; piece <= Missions::JobCount; ++piece) Missions::SetStyle(piece, piece % 3 + 1);
}

// Measures from reading the files to the first frame. The scene and its sprite sheets are loaded again each time.
void OpenScene(benchmark::State& state, const char* scene) {
    OpenWindow();
    ConnectDB.Connect();
    if (scene == std::string("Resort")) FinishResort();
    for (auto _ : state) {
        state.PauseTiming();
        FreeSpriteSheets();
        SceneLoader::ClearCache();
        state.ResumeTiming();
        TheStage().Open(scene);
        TheStage().Step();
        TheWindow().Draw();
        TheWindow().FinishDrawing();
    }
    TheStage().Close();
}
BENCHMARK_CAPTURE(OpenScene, Map1, "Map1")->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);
BENCHMARK_CAPTURE(OpenScene, Map2, "Map2")->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);
BENCHMARK_CAPTURE(OpenScene, Map3, "Map3")->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);
BENCHMARK_CAPTURE(OpenScene, Resort, "Resort")->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);

// Measures the longest frame while a popup with many pictures opens, at 60 frames per second. With `preloads`, the
// pictures are loaded in the background first, as in the game.
void OpenFullPopup(benchmark::State& state, const char* popup, bool preloads) {
    using SteadyClock = std::chrono::steady_clock;
    OpenWindow();
    ConnectDB.Connect();
    GameSetting.IDRestaurant = 3;     // the upgrade popup shows this restaurant
    Storage().SetInt("Levels1", 70);  // the player has reached the last level of world 1
    TheStage().preload = preloads ? &Pictures::Preload : nullptr;
    double longestFrame = 0;
    for (auto _ : state) {
        FreeSpriteSheets();
        for (int frame = 0; frame < 60; ++frame) {
            auto start = SteadyClock::now();
            if (frame == 0) OpenPopup(popup);
            TheStage().Step();
            TheWindow().Draw();
            TheWindow().FinishDrawing();
            longestFrame = std::max(
                longestFrame, std::chrono::duration<double, std::milli>(SteadyClock::now() - start).count());
            std::this_thread::sleep_until(start + std::chrono::microseconds(16667));
        }
        TheStage().Close();
    }
    state.counters["longest ms"] = longestFrame;
    TheStage().preload = nullptr;
}
BENCHMARK_CAPTURE(OpenFullPopup, UpgradesWithoutPreload, "upgrade", false)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->Iterations(5);
BENCHMARK_CAPTURE(OpenFullPopup, Upgrades, "upgrade", true)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);
BENCHMARK_CAPTURE(OpenFullPopup, Awards, "achievements", true)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->Iterations(5);

// Switches all texts of a map to another language and draws the first frame with them.
void ChangeLanguage(benchmark::State& state) {
    OpenWindow();
    ConnectDB.Connect();
    TheStage().Open("Map1");
    auto draw = [] {
        TheStage().Step();
        TheWindow().Draw();
        TheWindow().FinishDrawing();
    };
    draw();
    for (auto _ : state) {
        Texts().SetLanguage(Texts().CurrentLanguage() == "German" ? "French" : "German");
        draw();
    }
    Texts().SetLanguage("ENGLISH");
    TheStage().Close();
}
BENCHMARK(ChangeLanguage)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(10);
}
