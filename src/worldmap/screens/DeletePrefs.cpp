#include "worldmap/screens/DeletePrefs.h"

#include <algorithm>
#include <charconv>
#include <optional>
#include <string>
#include <system_error>

#include "platform/scene/FieldList.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/TextInput.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"
#include "worldmap/KeyGates.h"
#include "worldmap/ManageLevel.h"
#include "worldmap/UIMapHandle.h"

REGISTER_COMPONENT(DeletePrefs);

namespace {
std::optional<int> ParseNumber(const TextInput& input) {
    const std::string& text = input.Value();
    int number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return number;
}

// Stores progress as if `level` were the current level, but adds no stars and none of the cards that pay for jobs in
// the resort. If `level` is one beyond the last, the world is finished.
void ReachLevel(int world, int level) {
    LevelProgress::SetCurrentLevel(world, std::min(level, FindWorld(world)->levelCount));
    for (int earlier = 1; earlier < level; ++earlier) LevelProgress::AwardKey(world, earlier);
    LevelProgress::SetKeyCount(world, level - 1);  // AwardKey has added to the old number of keys
    LevelProgress::SetNextGate(world, KeyGates::NextGate(level));
    for (const Restaurant& restaurant : Restaurants)  // restaurant 1 is always open
        if (restaurant.world == world && restaurant.id > 1 && restaurant.firstLevel < level)
            LevelProgress::OpenRestaurant(restaurant.id);
}
}  // namespace

bool JumpToLevel(int world, int level) {
    const World* info = FindWorld(world);
    if (!info || level < 1 || level > info->levelCount) return false;
    Storage().Batch([&] {
        UserDataUtils::SetInt(CurrentWorldKey, world);
        for (int earlier = 1; earlier < world; ++earlier) {
            ReachLevel(earlier, FindWorld(earlier)->levelCount + 1);
            LevelProgress::MarkWorldRewarded(earlier);
            LevelProgress::UnlockWorld(earlier + 1);
        }
        ReachLevel(world, level);
        UserDataUtils::SetString(BestLevelKey, std::to_string(LevelsBefore(world) + level) + "-1");
    });
    return true;
}

void DeletePrefs::DeleteKey() {
    bool hasLevel = !txtLevel->Value().empty() && !txtRank->Value().empty();
    auto level = ParseNumber(*txtLevel), star = ParseNumber(*txtRank);
    if (hasLevel && (!level || !star)) return;
    if (hasLevel) LevelProgress::UndoWin(GameSetting.IDWorldMap, *level, *star);
    // Storage() alone would delete the value only on this device, not in the cloud save.
    if (Storage().HasKey(txtKey->Value())) UserDataUtils::DeleteKey(txtKey->Value());
    for (auto& input : {txtLevel, txtRank, txtKey}) input->SetValue("");
    if (auto map = ManageLevel::Instance()) map->ShowProgress();
}

void DeletePrefs::Unlock() {
    // Two panels share this class. On the one with this button, txtRank holds the world, not a star.
    auto world = ParseNumber(*txtRank), level = ParseNumber(*txtLevel);
    auto mapUI = UIMapHandle::Instance();
    if (mapUI && world && level && JumpToLevel(*world, *level)) mapUI->LoadingMap(*world);
}

void DeletePrefs::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("txtLevel", txtLevel);
    f("txtRank", txtRank);
    f("txtKey", txtKey);
    f.Action("DeleteKey", &DeletePrefs::DeleteKey);
    f.Action("Unlock", &DeletePrefs::Unlock);
}
