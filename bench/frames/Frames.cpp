// Prints the longest frames of a session, with all that can delay a frame: files, texts, sheets sent to the graphics card.
//     SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy frames [RESTAURANT | maps | island | scenes ...]
// A restaurant's number plays a whole shift there. "own" is the CPU time of the game's thread, whatever other programs do.
#include <SDL.h>

#include <cstdio>
#include <ctime>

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
#include "support/Cook.h"
#include "support/KitchenShift.h"
#include "support/SkipMapTutorials.h"

namespace {
constexpr float TargetMilliseconds = 33;

double Milliseconds(clockid_t clock) {
    timespec now{};
    clock_gettime(clock, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) * 1e-6;
}

struct Frame {
    double step, drawing, whole;  // CPU time, CPU time, wall-clock time
    std::string scene;
    double second;  // since the start of this part of the session
    double Own() const { return step + drawing; }
};
std::vector<Frame> frames;
double cpuStart, wallStart;  // CPU and wall-clock time when the current frame began

void BeginFrame() {
    cpuStart = Milliseconds(CLOCK_THREAD_CPUTIME_ID), wallStart = Milliseconds(CLOCK_MONOTONIC);
}

// Does what the main loop does after each step, at the same pace.
bool EndFrame() {
    const double stepped = Milliseconds(CLOCK_THREAD_CPUTIME_ID);
    Storage().Step(StepSeconds);
    TheWindow().Draw();
    TheWindow().Finish();
    const double whole = Milliseconds(CLOCK_MONOTONIC) - wallStart;
    frames.push_back({stepped - cpuStart, Milliseconds(CLOCK_THREAD_CPUTIME_ID) - stepped, whole,
                      TheStage().SceneName(), static_cast<double>(frames.size()) / 60});
    if (whole < 16) SDL_Delay(static_cast<Uint32>(16.7 - whole));
    BeginFrame();
    return false;
}

void Report(const std::string& part) {
    auto late =
        std::ranges::count_if(frames, [](const Frame& frame) { return frame.Own() > TargetMilliseconds; });
    std::ranges::sort(frames, std::greater(), &Frame::Own);
    const Frame& usual = frames[frames.size() / 2];
    std::printf(
        "%s: %zu frames, usually own %.1f ms, whole %.1f; %td over %.0f ms of their own. The longest:\n",
        part.c_str(), frames.size(), usual.Own(), usual.whole, late, static_cast<double>(TargetMilliseconds));
    for (size_t i = 0; i < std::min<size_t>(6, frames.size()); ++i)
        std::printf("   own %5.1f ms (step %5.1f, drawing %5.1f), whole %5.1f, %s after %.1f s\n",
                    frames[i].Own(), frames[i].step, frames[i].drawing, frames[i].whole,
                    frames[i].scene.c_str(), frames[i].second);
    std::fflush(stdout);
    frames.clear();
    BeginFrame();
}

class Session : public Playthrough {
  public:
    Session() : Playthrough(Start{}) {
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
        for (const Restaurant& kitchen : Restaurants) Equip(kitchen.id, kitchen.lastLevel, 2);
        TheStage().prepare = Pictures::ReadAhead;
        TheStage().Open("Loading");
        BeginFrame();
        Arrive("Map1");
        Watch(3s);
        frames.clear();
    }

    void Shift(const Restaurant& kitchen) {
        PlayLevel(kitchen.id, kitchen.lastLevel, 2);
        Arrive(SceneLoader::SceneList().at(kitchen.scene));
        Cook(*this, 0.7s).PlayUntil([] { return EndFrame() || KitchenShift::IsOver(); }, 400s);
        Watch(15s);  // the cheering and the result screen
        Report("a shift in restaurant " + std::to_string(kitchen.id));
    }

    void Maps() {
        for (const World& world : Worlds) {
            Travel(world.scene);
            CloseAll();
            frames.clear();
            const ScrollView& map = *TheStage().Find<ScrollView>();
            for (float end : {0.0f, 1.0f})
                for (int i = 0; i < 20 && std::abs(map.Position().x - end) > 0.01f; ++i)
                    Slide({end > 0 ? -500.0f : 500.0f, 0});
            Report(TheStage().SceneName() + " from end to end and back");
        }
    }

    void Island() {
        for (int piece = 1; piece <= Missions::JobCount; ++piece) {
            Missions::SetStyle(piece, piece % 3 + 1);
            Storage().SetString("BuyResortItem" + std::to_string(piece) + "_1",
                                "OK");  // no free style is left to choose
        }
        Travel(GameConstan.id_scene_Resort);
        CloseAll();
        frames.clear();
        for (float notch : {-1.0f, 1.0f})  // zoomed out, the whole island shows and can't be dragged
            for (int i = 0; i < 20; ++i) TheInput().Wheel({}, notch), Watch(0.1s);
        for (Vec2 offset : {Vec2{500, 0}, {0, 300}, {-500, 0}, {0, -300}})  // along every shore
            for (int i = 0; i < 6; ++i) Slide(offset);
        Report("the finished island");
    }

    void Scenes() {
        for (int i = 0; i < 10; ++i) {
            const Restaurant& kitchen = Restaurants[i % 9];
            PlayLevel(kitchen.id, kitchen.firstLevel + 7, 1);
            Arrive(SceneLoader::SceneList().at(kitchen.scene));
            Travel(Worlds[kitchen.world - 1].scene);
        }
        Report("twenty changes of scene");
    }

  private:
    void Watch(std::chrono::duration<double> time) { AdvanceUntil(EndFrame, time); }
    void Arrive(const std::string& scene) {
        AdvanceUntil(
            [&] { return EndFrame() || (!ProcessLoading::IsLoading() && TheStage().SceneName() == scene); }, 60s);
        Watch(4s);  // until everything has sprung in
    }
    void Travel(int scene) {
        ProcessLoading::StartLoading(scene);
        Arrive(SceneLoader::SceneList().at(scene));
    }
    void CloseAll() {  // closes screens that opened by themselves
        for (int i = 0; i < 9 && !Popup().empty(); ++i) TheInput().Press(Input::Key::Back), Watch(2s);
    }
    void Slide(Vec2 offset) {
        if (!Popup().empty()) std::printf("%s is open: nothing slides\n", Popup().c_str());
        TheInput().Down(offset * -0.5f);
        for (int i = 0; i <= 20; ++i)
            TheInput().Move(offset * (static_cast<float>(i) / 20 - 0.5f)), Watch(1s / 60.0);
        TheInput().Up(offset * 0.5f);
        Watch(0.7s);
    }
};
}

int main(int count, char** arguments) {
    std::vector<std::string> parts(arguments + 1, arguments + count);
    if (parts.empty()) parts = {"1", "maps", "island", "scenes"};
    TheWindow().Open(1280, 720);
    Session session;
    for (const std::string& part : parts) {
        if (part == "maps") session.Maps();
        else if (part == "island") session.Island();
        else if (part == "scenes") session.Scenes();
        else if (const Restaurant* kitchen = FindRestaurant(std::atoi(part.c_str()))) session.Shift(*kitchen);
        else return std::fprintf(stderr, "there is no %s\n", part.c_str()), 1;
    }
}
