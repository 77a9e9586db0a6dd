#include "start/CommandLine.h"

#include <unistd.h>

#include <cstdio>
#include <filesystem>

#include "app/LevelSetup.h"
#include "app/Packs.h"
#include "app/PlayerLanguage.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/device/Window.h"
#include "platform/scene/SceneLoader.h"
#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Input.h"
#include "popups/UIPopup.h"
#include "state/ConnectDB.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "state/UserDataUtils.h"

namespace {
// A screenshot shows the game of a new player and leaves the user's own saved game alone.
void PrepareForScreenshot() {
    std::string name = "skillet-legend-picture-" + std::to_string(getuid());  // one per user of the machine
    std::string folder = std::filesystem::temp_directory_path() / name;
    for (auto [variable, value] : {std::pair{"SDL_VIDEODRIVER", "offscreen"},
                                   {"SDL_AUDIODRIVER", "dummy"},
                                   {"SKILLET_DATA", folder.c_str()}})
        setenv(variable, value, 0);
}

void StoreValue(const std::string& assignment) {
    size_t equals = assignment.find('=');
    if (equals == std::string::npos) throw std::runtime_error("a stored value is written like Levels1=17");
    std::string key = assignment.substr(0, equals), value = assignment.substr(equals + 1);
    bool isNumber = !value.empty() && value.find_first_not_of("0123456789") == std::string::npos;
    if (isNumber) UserDataUtils::SetInt(key, std::stoi(value));
    else UserDataUtils::SetString(key, value);
}

void Advance(double seconds) {
    for (int steps = static_cast<int>(seconds * 60 + 0.5); steps > 0; --steps) TheStage().Step();
}
}

const char* const CommandLine::Help = R"(Skillet Legend
Without options the game begins at its title.

  --scene NAME           begins there: Map1, Resort ...
  --level 1-4-2          begins with a level: restaurant 1, level 4, star 2
  --stored Levels1=17    as if the player had come that far; PlayerCoins=900, PlayerGems1=50; as often as needed
  --popup NAME           opens that screen first
  --size 1280x720        of the window
All of this changes your own saved game; SKILLET_DATA=FOLDER in front of the command takes another one.

A picture instead of a game, always of a new player:
  --screenshot FILE.png  what it shows
  --after SECONDS        how long it waits before, 1 if not told
  --tap NODE             then taps there; several follow each other half a second apart
)";

CommandLine::CommandLine(const std::vector<std::string>& arguments) {
    for (size_t i = 0; i < arguments.size(); i += 2) {
        const std::string& option = arguments[i];
        if (help = option == "--help"; help) return;
        if (i + 1 == arguments.size()) throw std::runtime_error(option + " needs a value");
        const std::string& value = arguments[i + 1];
        if (option == "--scene") scene = value;
        else if (option == "--screenshot") screenshot = value;
        else if (option == "--after") after = std::stod(value);
        else if (option == "--popup") popup = value;
        else if (option == "--stored") stored.push_back(value);
        else if (option == "--tap") taps.push_back(value);
        else if (option == "--level") {
            if (std::sscanf(value.c_str(), "%d-%d-%d", &level[0], &level[1], &level[2]) != 3)
                throw std::runtime_error("a level is written like 1-4-2");
        } else if (option == "--size") {
            if (std::sscanf(value.c_str(), "%dx%d", &width, &height) != 2)
                throw std::runtime_error("a size is written like 1280x720");
        } else {
            throw std::runtime_error("there is no option " + option);
        }
    }
    if (WantsPicture()) PrepareForScreenshot();
}

void CommandLine::Begin() const {
    TheWindow().Open(width ? width : TheSettings().windowWidth, height ? height : TheSettings().windowHeight);
    if (WantsPicture() || !scene.empty() || level[0]) Packs::UseBuildOutput();
    for (const std::string& assignment : stored) StoreValue(assignment);
    TheStage().Open(FirstScene());
    if (popup.empty()) return;
    if (!HasPopup(popup)) throw std::runtime_error("nothing to open");
    OpenPopup(popup);
}

std::string CommandLine::FirstScene() const {
    if (!scene.empty() || level[0]) {  // otherwise the title screen does this
        if (!ConnectDB.Connect()) throw std::runtime_error("there are no tables of levels");
        GameSetting.IDWorldMap = Storage().GetInt("WorldMap", 1);
        for (const World& world : Worlds)
            if (SceneLoader::SceneList()[world.scene] == scene) GameSetting.IDWorldMap = world.id;
        ConnectDB.LoadDataGame();
        ChooseLanguage();
    }
    auto scenes = SceneLoader::SceneList();
    if (auto [restaurant, number, rank] = level; restaurant) {
        if (!PrepareAttempt(restaurant, number, rank)) throw std::runtime_error("there is no such level");
        return scenes.at(FindRestaurant(restaurant)->scene);
    }
    if (scene.empty() && scenes.empty())
        throw std::runtime_error("there are no scenes in " + TheDevice().AssetFolder().string());
    return scene.empty() ? scenes.begin()->second : scene;
}

void CommandLine::TakePicture() const {
    Advance(after);
    for (auto& name : taps) {
        Node* node = TheStage().Find(name);
        if (!node) throw std::runtime_error("there is no " + name + " to tap");
        Vec2 position = node->ToCanvas() * node->Bounds().Centre();
        TheInput().Down(position);
        Advance(0.1);
        TheInput().Up(position);
        Advance(0.5);
    }
    if (!taps.empty()) Advance(0.5);  // until what the last tap opened has arrived
    if (!Screenshot(screenshot)) throw std::runtime_error("cannot write " + screenshot);
}
