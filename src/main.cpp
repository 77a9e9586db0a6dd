// The game's program. For a look at a scene without playing:
//   skillet-legend --scene NAME --screenshot FILE.png [--after SECONDS] [--size 1280x720] [--tap NODE]...
//   skillet-legend --level 1-4-2 ...       restaurant 1, level 4, star 2, instead of a scene
//   ... --popup NAME                       opens that screen, before the wait
//   ... --stored Levels1=17                as if the player had come that far
// Taps follow each other half a second apart, after the wait.
#include <SDL.h>
#include <fcntl.h>
#include <sys/file.h>

#include <cstdio>

#include "app/PlayerLanguage.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/device/Window.h"
#include "platform/draw/Pictures.h"
#include "platform/scene/SceneLoader.h"
#include "platform/scene/Stage.h"
#include "platform/store/KeyValueStore.h"
#include "platform/widgets/Input.h"
#include "restaurants/LevelSetup.h"
#include "start/Services.h"
#include "state/ConnectDB.h"
#include "state/Restaurants.h"
#include "ui_fx/UIPopup.h"

namespace {
struct Wishes {
    std::string scene, screenshot, popup;
    std::array<int, 3> level{};  // restaurant, level, star
    double after = 1;
    int width = TheSettings().windowWidth, height = TheSettings().windowHeight;
    std::vector<std::string> taps, stored;
};

Wishes Read(const std::vector<std::string>& words) {
    Wishes wishes;
    for (size_t i = 0; i < words.size(); i += 2) {
        const std::string& word = words[i];
        if (i + 1 == words.size()) throw std::runtime_error(word + " needs a value");
        const std::string& value = words[i + 1];
        if (word == "--scene") wishes.scene = value;
        else if (word == "--screenshot") wishes.screenshot = value;
        else if (word == "--after") wishes.after = std::stod(value);
        else if (word == "--popup") wishes.popup = value;
        else if (word == "--stored") wishes.stored.push_back(value);
        else if (word == "--level") {
            auto& [restaurant, level, rank] = wishes.level;
            if (std::sscanf(value.c_str(), "%d-%d-%d", &restaurant, &level, &rank) != 3)
                throw std::runtime_error("a level is written like 1-4-2");
        } else if (word == "--tap") wishes.taps.push_back(value);
        else if (word != "--size") throw std::runtime_error("there is no option " + word);
        else if (std::sscanf(value.c_str(), "%dx%d", &wishes.width, &wishes.height) != 2)
            throw std::runtime_error("a size is written like 1280x720");
    }
    return wishes;
}

void Advance(double seconds) {
    for (int steps = static_cast<int>(seconds * 60 + 0.5); steps > 0; --steps) TheStage().Step();
}

std::string SceneOf(const Wishes& wishes) {
    if (!wishes.scene.empty() || wishes.level[0]) {  // the first scene of the game does this by itself
        if (!ConnectDB.Connect()) throw std::runtime_error("there are no tables of levels");
        ConnectDB.LoadDataGame();
        ChooseLanguage();
    }
    if (auto [restaurant, level, rank] = wishes.level; restaurant) {
        if (!PrepareAttempt(restaurant, level, rank)) throw std::runtime_error("there is no such level");
        return SceneLoader::SceneList().at(FindRestaurant(restaurant)->scene);
    }
    auto scenes = SceneLoader::SceneList();
    if (wishes.scene.empty() && scenes.empty())
        throw std::runtime_error("there are no scenes in " + TheDevice().AssetFolder().string());
    return wishes.scene.empty() ? scenes.begin()->second : wishes.scene;
}

void Remember(const std::string& word) {
    size_t sign = word.find('=');
    if (sign == std::string::npos) throw std::runtime_error("a stored value is written like Levels1=17");
    std::string key = word.substr(0, sign), value = word.substr(sign + 1);
    bool isNumber = !value.empty() && value.find_first_not_of("0123456789") == std::string::npos;
    if (isNumber) Store().SetInt(key, std::stoi(value));
    else Store().SetString(key, value);
}

void TakeScreenshot(const Wishes& wishes) {
    if (!wishes.popup.empty()) OpenPopup(wishes.popup);
    Advance(wishes.after);
    for (auto& name : wishes.taps) {
        Node* node = TheStage().Find(name);
        if (!node) throw std::runtime_error("there is no " + name + " to tap");
        Vec2 place = node->ToCanvas() * node->Bounds().Centre();
        TheInput().Down(place);
        Advance(0.1);
        TheInput().Up(place);
        Advance(0.5);
    }
    if (!Screenshot(wishes.screenshot)) throw std::runtime_error("cannot write " + wishes.screenshot);
}

// The screen refreshes evenly, the clock is read unevenly: near a whole number of steps it is just that number. What
// that leaves out is owed to the next frames, so that no clock of the game runs late.
double Evened(double seconds, double& owed) {
    seconds += std::exchange(owed, 0);
    double even = std::round(seconds / StepSeconds) * StepSeconds;
    if (std::abs(seconds - even) > 0.003) return seconds;
    owed = seconds - even;
    return even;
}

// Two games at once would overwrite each other's progress.
void OpenStore() {
    std::filesystem::path folder = TheDevice().DataFolder();
    std::filesystem::create_directories(folder);
    int lock = open((folder / "running").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);  // let go with the program
    if (lock >= 0 && flock(lock, LOCK_EX | LOCK_NB) != 0)
        throw std::runtime_error("the game is open already");
    Store().Open(folder / "values");
}

void Play() {
    using Clock = std::chrono::steady_clock;
    auto since = [](Clock::time_point start) {
        return std::chrono::duration<double>(Clock::now() - start).count();
    };
    Window& window = TheWindow();
    double owed = 0;
    for (auto last = Clock::now(); !TheDevice().wantsToQuit;) {
        window.HandleEvents();
        if (window.IsHidden()) {
            SDL_Delay(50);
            last = Clock::now();
            continue;
        }
        double passed = since(last);
        last = Clock::now();
        TheStage().Frame(Evened(passed, owed));
        window.took.steps = static_cast<float>(since(last) * 1000);
        Store().Step(static_cast<float>(passed));
        window.Draw();
        window.Show();
        if (double spare = StepSeconds - since(last); !window.WaitsForScreen() && spare > 0)
            SDL_Delay(static_cast<Uint32>(spare * 1000 + 0.5));
    }
}
}

int main(int count, char** words) try {
    Wishes wishes = Read({words + 1, words + count});
    if (!wishes.screenshot.empty())
        setenv("SDL_VIDEODRIVER", "offscreen", 0), setenv("SDL_AUDIODRIVER", "dummy", 0);
    else OpenStore();  // a picture shows the game of a new player
    StartServices();
    TheWindow().Open(wishes.width, wishes.height);
    TheStage().prepare = Pictures::ReadAhead;
    for (const std::string& word : wishes.stored) Remember(word);
    TheStage().Open(SceneOf(wishes));
    if (wishes.screenshot.empty()) Play();
    else TakeScreenshot(wishes);
    TheStage().Close();  // what screens still owe the player is paid
    for (auto& call : TheDevice().onQuit) Stage::Guard(nullptr, call);
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "Skillet Legend: %s\n", error.what());
    return 1;
}
