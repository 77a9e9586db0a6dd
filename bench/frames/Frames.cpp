// Plays parts of the game at normal speed and prints their longest frames, including everything that can delay one:
// loading files, rendering texts, uploading sprite sheets.
//     SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy frames [RESTAURANT | maps | island | scenes ...]
// RESTAURANT is a number and plays a whole level there; "island" is the resort; "scenes" switches between maps
// and levels. CPU times are those of the game's own thread, so they are reliable even on a busy machine.
#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "app/LevelSetup.h"
#include "app/ProcessLoading.h"
#include "platform/device/Window.h"
#include "platform/draw/Pictures.h"
#include "platform/scene/SceneLoader.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/ScrollView.h"
#include "state/GameConstan.h"
#include "state/Missions.h"
#include "state/Restaurants.h"
#include "support/KitchenBot.h"
#include "support/KitchenShift.h"
#include "support/SkipMapTutorials.h"

namespace {
constexpr double MaxMilliseconds = 33;  // slower frames are counted in the report
constexpr int Star = 2;                 // of the levels that are played

double Milliseconds(clockid_t clock) {
    timespec now{};
    clock_gettime(clock, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) * 1e-6;
}

struct Frame {
    double stepCpu, drawingCpu, wallClock;  // milliseconds
    std::string scene;
    double startSecond;  // since the start of this part of the game
    double Cpu() const { return stepCpu + drawingCpu; }
};
std::vector<Frame> frames;
double cpuStart, wallClockStart;  // of the current frame

void BeginFrame() {
    cpuStart = Milliseconds(CLOCK_THREAD_CPUTIME_ID);
    wallClockStart = Milliseconds(CLOCK_MONOTONIC);
}

// Does what the main loop does after each step, and waits until the next frame is due. Always returns false, so
// that conditions passed to AdvanceUntil can call it.
bool EndFrame() {
    const double cpuAfterStep = Milliseconds(CLOCK_THREAD_CPUTIME_ID);
    Storage().WriteWhenDue(StepSeconds);
    TheWindow().Draw();
    TheWindow().FinishDrawing();
    const double wallClock = Milliseconds(CLOCK_MONOTONIC) - wallClockStart;
    frames.push_back({cpuAfterStep - cpuStart, Milliseconds(CLOCK_THREAD_CPUTIME_ID) - cpuAfterStep,
                      wallClock, TheStage().SceneName(), static_cast<double>(frames.size()) / 60});
    if (wallClock < 16) SDL_Delay(static_cast<Uint32>(16.7 - wallClock));
    BeginFrame();
    return false;
}

// Prints the slowest frames since the last report.
void Report(const std::string& part) {
    auto slowCount =
        std::ranges::count_if(frames, [](const Frame& frame) { return frame.Cpu() > MaxMilliseconds; });
    std::ranges::sort(frames, std::greater(), &Frame::Cpu);
    const Frame& median = frames[frames.size() / 2];
    std::printf("%s: %zu frames, median CPU %.1f ms, wall clock %.1f ms; %td frames over %.0f ms CPU\n",
                part.c_str(), frames.size(), median.Cpu(), median.wallClock, slowCount, MaxMilliseconds);
    for (size_t i = 0; i < std::min<size_t>(6, frames.size()); ++i)
        std::printf("   CPU %5.1f ms (step %5.1f, drawing %5.1f), wall clock %5.1f ms, %s after %.1f s\n",
                    frames[i].Cpu(), frames[i].stepCpu, frames[i].drawingCpu, frames[i].wallClock,
                    frames[i].scene.c_str(), frames[i].startSecond);
    std::fflush(stdout);
    frames.clear();
    BeginFrame();
}

// A game whose player has reached the last level of every world and seen the tutorials.
class MeasuredGame : public Playthrough {
  public:
    MeasuredGame() : Playthrough(Start{}) {
        for (auto [key, value] : {std::pair{"FirstInteraction", 1},
                                  {"TutorialMap", 1},
                                  {"TutorialUpgrade", 1},
                                  {"UnlockNofire", 1},
                                  {"UnlockTimer", 1},
                                  {"UnlockPrice", 1},
                                  {"Levels1", 70},
                                  {"Levels2", 90},
                                  {"Levels3", 90}})
            Storage().SetInt(key, value);
        SkipMapTutorials();
        // With the upgrades that players usually have by then
        for (const Restaurant& restaurant : Restaurants) Equip(restaurant.id, restaurant.lastLevel, Star);
        TheStage().preload = Pictures::Preload;
        TheStage().Open("Loading");
        BeginFrame();
        WaitForScene("Map1");
        PlayFor(3s);
        frames.clear();
    }

    void PlayShift(const Restaurant& restaurant) {
        PlayLevel(restaurant.id, restaurant.lastLevel, Star);
        WaitForScene(SceneLoader::SceneList().at(restaurant.scene));
        constexpr KitchenBot::Seconds TimeBetweenTaps = 0.7s, Timeout = 400s;
        KitchenBot(*this, TimeBetweenTaps).PlayUntil([] { return EndFrame() || KitchenShift::IsOver(); }, Timeout);
        PlayFor(15s);  // while the chef cheers and the result screen opens
        Report("a shift in restaurant " + std::to_string(restaurant.id));
    }

    void ScrollMaps() {
        for (const World& world : Worlds) {
            Travel(world.scene);
            CloseScreens();
            frames.clear();
            const ScrollView& map = *TheStage().Find<ScrollView>();
            for (float end : {0.0f, 1.0f})  // left, right
                for (int i = 0; i < 20 && std::abs(map.ScrollFraction().x - end) > 0.01f; ++i)
                    Scroll({end > 0 ? -500.0f : 500.0f, 0});
            Report(TheStage().SceneName() + " from end to end and back");
        }
    }

    void ScrollIsland() {
        for (int piece = 1; piece <= Missions::JobCount; ++piece) {
            Missions::SetStyle(piece, piece % 3 + 1);  // each piece has three styles
            // Marks the first style as bought. Otherwise the game would offer it for free.
            Storage().SetString("BuyResortItem" + std::to_string(piece) + "_1", "OK");
        }
        Travel(GameConstan.id_scene_Resort);
        CloseScreens();
        frames.clear();
        for (float notch : {-1.0f, 1.0f})  // out, then in again, because a fully visible island can't be dragged
            for (int i = 0; i < 20; ++i) {
                TheInput().Wheel({}, {0, notch});
                PlayFor(0.1s);
            }
        for (Vec2 offset : {Vec2{500, 0}, {0, 300}, {-500, 0}, {0, -300}})  // along all shores
            for (int i = 0; i < 6; ++i) Scroll(offset);
        Report("the finished island");
    }

    void ChangeScenes() {
        constexpr int RestaurantsOnMaps = 9;
        for (int i = 0; i < 10; ++i) {
            const Restaurant& restaurant = Restaurants[i % RestaurantsOnMaps];
            PlayLevel(restaurant.id, restaurant.firstLevel + 7, 1);  // its eighth level, first star
            WaitForScene(SceneLoader::SceneList().at(restaurant.scene));
            Travel(Worlds[restaurant.world - 1].scene);
        }
        Report("twenty changes of scene");
    }

  private:
    void PlayFor(std::chrono::duration<double> time) { AdvanceUntil(EndFrame, time); }
    void WaitForScene(const std::string& scene) {
        AdvanceUntil(
            [&] { return EndFrame() || (!ProcessLoading::IsLoading() && TheStage().SceneName() == scene); }, 60s);
        PlayFor(4s);  // until all animations of the opening scene have ended
    }
    void Travel(int scene) {
        ProcessLoading::StartLoading(scene);
        WaitForScene(SceneLoader::SceneList().at(scene));
    }
    void CloseScreens() {  // closes the popups that opened by themselves
        for (int i = 0; i < 9 && !TopPopupName().empty(); ++i) {
            TheInput().Press(Input::Key::Back);
            PlayFor(2s);
        }
    }
    void Scroll(Vec2 offset) {  // drags by this distance
        if (!TopPopupName().empty()) std::printf("%s is open, so nothing scrolls\n", TopPopupName().c_str());
        TheInput().Down(offset * -0.5f);
        for (int i = 0; i <= 20; ++i) {
            TheInput().Move(offset * (static_cast<float>(i) / 20 - 0.5f));
            PlayFor(1s / 60.0);
        }
        TheInput().Up(offset * 0.5f);
        PlayFor(0.7s);
    }
};
}

int main(int argumentCount, char** arguments) {
    std::vector<std::string> parts(arguments + 1, arguments + argumentCount);
    if (parts.empty()) parts = {"1", "maps", "island", "scenes"};
    TheWindow().Open(1280, 720);
    MeasuredGame game;
    for (const std::string& part : parts) {
        if (part == "maps") game.ScrollMaps();
        else if (part == "island") game.ScrollIsland();
        else if (part == "scenes") game.ChangeScenes();
        else if (const Restaurant* restaurant = FindRestaurant(std::atoi(part.c_str())))
            game.PlayShift(*restaurant);
        else {
            std::fprintf(stderr, "unknown part of the game: %s\n", part.c_str());
            return 1;
        }
    }
}
