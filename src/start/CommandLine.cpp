#include "start/CommandLine.h"

#include <getopt.h>

#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <system_error>
#include <utility>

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
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"

namespace {
// Sets environment variables so that the game runs without a window and sound, and with a data folder of its own
// inside the player's. Variables that are already set stay as they are.
void PrepareForScreenshot() {
    TheDevice().CreateDataFolder();  // without it, screenshots work too
    // Not in the temp folder: another user could create it there first, with links to the player's files.
    const std::filesystem::path folder = TheDevice().DataFolder() / "screenshot", server = folder / "server";
    // The game server starts empty; otherwise, it would offer the saved game of the last screenshot, or the player's.
    std::error_code ignored;  // if the folder doesn't exist or can't be deleted, screenshots work too
    std::filesystem::remove_all(server, ignored);
    // Before SKILLET_DATA changes: the player's folder may hold settings, which are read now.
    TheSettings().serverAddress = "file://" + server.string();
    for (auto [variable, value] : {std::pair{"SDL_VIDEODRIVER", "offscreen"},
                                   {"SDL_AUDIODRIVER", "dummy"},
                                   {"SKILLET_DATA", folder.c_str()}})
        setenv(variable, value, 0);
}

void StoreValue(const std::string& assignment) {
    size_t equals = assignment.find('=');
    if (equals == std::string::npos) throw std::runtime_error("--stored needs KEY=VALUE, such as Levels1=17");
    std::string key = assignment.substr(0, equals), value = assignment.substr(equals + 1);
    bool isNumber = !value.empty() && value.find_first_not_of("0123456789") == std::string::npos;
    if (isNumber) UserDataUtils::SetInt(key, std::stoi(value));
    else UserDataUtils::SetString(key, value);
}

void Advance(double seconds) {
    for (long steps = std::lround(seconds / StepSeconds); steps > 0; --steps) TheStage().Step();
}
}

const char* const CommandLine::HelpText = R"(Usage: skillet-legend [OPTION]...
Starts Skillet Legend. Without options, it opens the title screen.

  --scene NAME           open this scene instead: Map1, Resort ...
  --level 1-4-2          start a level: restaurant 1, level 4 of its world,
                         star 2 of 3 (each star has its own goal)
  --popup NAME           open this popup in the first scene. Only the game itself can
                         fill in some values, such as the level or the reward
  --stored KEY=VALUE     change a stored value first; can be repeated. Examples:
                         Levels1=17 (current level in world 1), PlayerCoins=900, PlayerGems1=50
  --size 1280x720        set the size of the window
  --help                 show this help and exit

The game uses your saved game, and --stored changes it. To use another one, set
its folder in the environment: SKILLET_DATA=FOLDER skillet-legend ...

Take a screenshot instead of starting the game (uses a new saved game, not yours):
  --screenshot FILE.png  save the screenshot in this file
  --after SECONDS        wait before taking it (default: 1)
  --tap NODE             tap this node after waiting; can be repeated
)";

CommandLine::CommandLine(int argc, char** argv) {
    std::vector<option> options{{"help", no_argument, nullptr, 0}};
    for (const char* name : {"scene", "level", "popup", "stored", "size", "screenshot", "after", "tap"})
        options.push_back({name, required_argument, nullptr, static_cast<int>(options.size())});
    options.push_back({});  // marks the end
    for (int index; (index = getopt_long(argc, argv, "", options.data(), nullptr)) != -1;) {
        if (index == '?')
            throw std::runtime_error("--help lists all options");  // the error is already printed
        const std::string_view name = options[index].name;
        if (name == "help") wantsHelp = true;
        else if (name == "scene") scene = optarg;
        else if (name == "screenshot") screenshotFile = optarg;
        else if (name == "popup") popup = optarg;
        else if (name == "stored") storedValues.push_back(optarg);
        else if (name == "tap") taps.push_back(optarg);
        else if (name == "after" && std::sscanf(optarg, "%lf", &secondsToWait) != 1)
            throw std::runtime_error("--after needs a number of seconds, such as 3");
        else if (name == "level" && std::sscanf(optarg, "%d-%d-%d", &level[0], &level[1], &level[2]) != 3)
            throw std::runtime_error("--level needs RESTAURANT-LEVEL-STAR, such as 1-4-2");
        else if (name == "size" && std::sscanf(optarg, "%dx%d", &windowWidth, &windowHeight) != 2)
            throw std::runtime_error("--size needs WIDTHxHEIGHT, such as 1280x720");
    }
    if (optind < argc) throw std::runtime_error(std::string("unexpected argument ") + argv[optind]);
    if (WantsScreenshot()) PrepareForScreenshot();
}

void CommandLine::OpenFirstScene() const {
    const bool wasFullScreen = Storage().GetInt(FullScreenKey);  // when the game was last closed
    TheWindow().Open(windowWidth ? windowWidth : TheSettings().windowWidth,
                     windowHeight ? windowHeight : TheSettings().windowHeight, wasFullScreen && !windowWidth);
    // After a content build, any scene can open without a download.
    if (WantsScreenshot() || SkipsTitle()) Packs::UseBuildOutput();
    for (const std::string& assignment : storedValues) StoreValue(assignment);
    const std::string firstScene = PrepareFirstScene();
    for (auto& [number, name] : SceneLoader::SceneList())
        if (std::string pack(Packs::NameForScene(number)); name == firstScene && !Packs::IsInstalled(pack))
            throw std::runtime_error("this needs the pack " + pack +
                                     ", which the player has not downloaded yet");
    TheStage().Open(firstScene);
    if (popup.empty()) return;
    if (!IsKnownPopup(popup)) throw std::runtime_error("there is no popup " + popup);
    OpenPopup(popup);
}

std::string CommandLine::PrepareFirstScene() const {
    if (SkipsTitle()) {  // otherwise the title screen does this
        // Like the packs, the balance tables come from the content build, so that changes to them show.
        if (!ConnectDB.Connect(/*useDownload=*/false))
            throw std::runtime_error("cannot read the configuration database");
        GameSetting.IDWorldMap = Storage().GetInt(CurrentWorldKey, 1);
        // SceneList() maps scene numbers, such as `world.scene`, to scene names.
        for (const World& world : Worlds)
            if (SceneLoader::SceneList()[world.scene] == scene) GameSetting.IDWorldMap = world.id;
        ConnectDB.LoadDataGame();
        InitLanguage();
    }
    auto scenes = SceneLoader::SceneList();
    if (auto [restaurant, number, star] = level; restaurant) {
        const Restaurant* found = FindRestaurant(restaurant);
        if (!found) throw std::runtime_error("there is no restaurant " + std::to_string(restaurant));
        if (!LoadLevel(restaurant, number, star))
            throw std::runtime_error("restaurant " + std::to_string(restaurant) + " has levels " +
                                     std::to_string(found->firstLevel) + " to " +
                                     std::to_string(found->lastLevel) + ", each with 3 stars");
        return scenes.at(found->scene);
    }
    if (!scene.empty()) return scene;
    if (scenes.empty())
        throw std::runtime_error("there are no scenes in " + TheDevice().AssetFolder().string());
    return scenes.begin()->second;  // the title screen
}

void CommandLine::SaveScreenshot() const {
    Advance(secondsToWait);
    for (auto& name : taps) {
        Node* node = TheStage().Find(name);
        if (!node) throw std::runtime_error("cannot tap " + name + ": there is no such node");
        Vec2 position = node->ToCanvas() * node->Bounds().Centre();
        TheInput().Down(position);
        Advance(0.1);
        TheInput().Up(position);
        Advance(0.5);
    }
    if (!taps.empty()) Advance(0.5);  // lets a popup that the last tap opened finish its animation
    if (!TakeScreenshot(screenshotFile)) throw std::runtime_error("cannot write " + screenshotFile);
}
