/*
 * Loads the tutorials of a scene from JSON and answers three kinds of question about them: which
 * one a level starts, what a panel holds and which step follows an event. Current() parses a file
 * on first use and keeps the result, so its callers share one script per name. The queries leave
 * the script unchanged and combine its tables with GameSetting and the keys of completed tutorials
 * in Storage(). Starts and events use the same condition check, and the first entry that fits
 * wins.
 */
#include "tutorials/TutorialScript.h"

#include <algorithm>
#include <cctype>
#include <sstream>

#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"

namespace {
// Checks one word of a condition, such as "2" or "F4"; the header explains them all.
bool IsWordTrue(const std::string& word) {
    int level = GameSetting.Num_Levels;
    if (word == "any") return true;
    if (word == "Speed") return level == GameSetting.UnlockBoostSpeed;
    if (word == "Patience") return level == GameSetting.UnlockBoostPatience;
    if (word == "FastCook") return level == GameSetting.UnlockBoostFastCook;
    if (word == "Cupcake") return level == GameSetting._openCupcake;
    if (word.starts_with("Rule"))  // the booster against burning makes this false for every rule
        return GameSetting.Condition_Level == std::stoi(word.substr(4)) && !GameSetting.isNofire;
    // This has to stay below the test for "FastCook", which also begins with F:
    // std::stoi("astCook") would throw. "F4" compares the level with UnlockFood[4].
    if (word.front() == 'F') return level == GameSetting.UnlockFood[std::stoi(word.substr(1))];
    // Whatever is left must start with a number, because std::stoi throws on other text.
    return level == std::stoi(word);
}

// An empty string holds no conditions and gives false. Commas must not be followed by a space: in
// "2, 3" the second word would be cut to nothing, and IsWordTrue needs at least one character.
bool IsAnyConditionTrue(const std::string& conditions, int guest) {
    std::stringstream stream(conditions);
    for (std::string condition; std::getline(stream, condition, ',');) {
        std::string word = condition.substr(0, condition.find(' '));
        constexpr std::string_view GuestWord = "guest ";  // before the guest's number, as in "1 guest 2"
        size_t guestPart = condition.find(GuestWord);
        // In "1 guest 2" the guest part starts at index 2 and its number at 2 + 6 = 8, so this
        // holds only if `guest` is 2. A condition without that part fits whichever guest came
        // last.
        bool matchesGuest = guestPart == std::string::npos ||
                            std::stoi(condition.substr(guestPart + GuestWord.size())) == guest;
        if (matchesGuest && IsWordTrue(word)) return true;
    }
    return false;
}
}

// StartOfLevel looks for this text in the storage, so with another format it would no longer
// recognise level tutorials that players have completed.
std::string TutorialKeyOfLevel() {
    return "Tutorial" + std::to_string(GameSetting.IDWorldMap) + std::to_string(GameSetting.Num_Levels);
}

TutorialScript::TutorialScript(const Json& file) {
    for (const Json& entry : file["starts"].Items()) {
        TutorialStart start{.when = entry["level"].Text(),
                            .key = entry["key"].Text(),
                            .panel = static_cast<int>(entry["panel"].Int(-1)),
                            .bringsGuest = entry["guest"].Bool(),
                            .guests = {},
                            .areGuestsImpatient = entry["impatient"].Bool(),
                            .trays = {}};
        // A guest is stored as [node of the walking grid, route].
        // size_t{0}: a plain 0 could also mean a null string.
        for (const Json& guest : entry["guests"].Items())
            start.guests.push_back({static_cast<int>(guest[size_t{0}].Int()), static_cast<int>(guest[1].Int())});
        for (auto& [tray, dish] : entry["trays"].Fields())
            start.trays.emplace_back(tray, static_cast<int>(dish.Int()));
        starts.push_back(std::move(start));
    }
    // A panel is stored as [textKey, "tapTarget afterTap", secondHighlight], such as ["Tus17", "POINT2 twice"].
    for (auto& [number, panel] : file["panels"].Fields()) {
        std::string action = panel[1].Text();
        size_t space = action.find(' ');
        // For an action without a space, substr(0, npos) takes the whole text as the target. That
        // case needs its own branch for afterTap, since npos + 1 wraps round to 0 and would copy
        // the target there.
        panels[std::stoi(number)] = {panel[size_t{0}].Text(), action.substr(0, space),
                                     space == std::string::npos ? "" : action.substr(space + 1),
                                     panel[2].Text()};
    }
    for (auto& [event, rows] : file["events"].Fields())
        for (auto& [conditions, nextStep] : rows.Fields())
            events[event].emplace_back(conditions, nextStep.Text());
}

const TutorialScript& TutorialScript::Current() {
    // Adding to a std::map doesn't move its entries, so references and pointers handed out earlier
    // stay valid when another script is loaded.
    static std::map<std::string, TutorialScript> scripts;
    std::string name = TheStage().SceneName();
    // All maps share one script, whatever their scene is called.
    if (IsPlayerOnMap()) name = "map";
    name[0] = static_cast<char>(std::tolower(name[0]));
    if (auto cached = scripts.find(name); cached != scripts.end()) return cached->second;
    const auto file = TheDevice().AssetFolder() / "tutorials" / (name + ".json");
    auto text = ReadFile(file);
    // A file that can't be read is logged once: the script made from "{}" is cached like the
    // others, so it isn't tried again.
    if (!text) LogError("cannot read the tutorials: " + file.string());
    return scripts.emplace(name, TutorialScript(Json::Parse(text.value_or("{}")))).first->second;
}

const TutorialStart* TutorialScript::StartOfLevel() const {
    for (const TutorialStart& start : starts) {
        std::string key = start.key.empty() ? TutorialKeyOfLevel() : start.key;
        // A level has different orders for each star that the player can win. Tutorials without a key of their own
        // fit only the orders for the first star.
        bool matchesStar = !start.key.empty() || GameSetting.RankLevel <= 1;
        // Guest 0 makes conditions such as "1 guest 2" false, as nobody has come yet. A completed
        // tutorial doesn't end the search, so a later entry for the same level can still start.
        if (matchesStar && IsAnyConditionTrue(start.when, /*guest=*/0) && !Storage().HasKey(key))
            return &start;
    }
    return nullptr;
}

// Compares the keys as they are stored in the file, so a start that relies on TutorialKeyOfLevel()
// isn't found by that key. A start that is found but has no panel of its own also gives -1.
int TutorialScript::FirstPanel(const std::string& key) const {
    auto found = std::ranges::find(starts, key, &TutorialStart::key);
    return found == starts.end() ? -1 : found->panel;
}

const TutorialPanel* TutorialScript::Panel(int number) const {
    auto found = panels.find(number);
    return found == panels.end() ? nullptr : &found->second;
}

// The map is sorted by panel number, so the lowest matching number is returned. A panel whose
// afterTap is "twice" doesn't count either.
int TutorialScript::FindPanelFor(const std::string& tapTarget) const {
    auto found = std::ranges::find_if(panels, [&](auto& entry) {
        return entry.second.tapTarget == tapTarget && entry.second.afterTap.empty();
    });
    return found == panels.end() ? -1 : found->first;
}

std::string TutorialScript::NextStepAfter(const std::string& event, int guest) const {
    if (auto rows = events.find(event); rows != events.end())
        for (auto& [conditions, nextStep] : rows->second)
            if (IsAnyConditionTrue(conditions, guest)) return nextStep;
    return "";
}
