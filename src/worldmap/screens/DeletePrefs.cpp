#include "worldmap/screens/DeletePrefs.h"

#include <charconv>

#include "platform/scene/FieldList.h"
#include "platform/store/KeyValueStore.h"
#include "platform/widgets/TextInput.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "state/UserDataUtils.h"
#include "worldmap/KeyLocks.h"
#include "worldmap/UIMapHandle.h"

REGISTER_COMPONENT(DeletePrefs);

namespace {
std::optional<int> Number(const TextInput& input) {
    const std::string& text = input.Value();
    int number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return number;
}

void Reach(int world, int level) {  // one beyond the last level: the world is finished
    LevelProgress::SetNewestLevel(world, std::min(level, FindWorld(world)->levels));
    for (int before = 1; before < level; ++before) LevelProgress::AwardKey(world, before);
    LevelProgress::SetKeys(world, level - 1);
    LevelProgress::SetLock(world, KeyLocks::NextAfter(level));
    for (const Restaurant& one : Restaurants)
        if (one.world == world && one.id > 1 && one.firstLevel < level) LevelProgress::OpenRestaurant(one.id);
}
}  // namespace

bool JumpToLevel(int world, int level) {
    const World* its = FindWorld(world);
    if (!its || level < 1 || level > its->levels) return false;
    Store().Batch([&] {
        UserDataUtils::SetInt("WorldMap", world);
        for (int earlier = 1; earlier < world; ++earlier) {
            Reach(earlier, FindWorld(earlier)->levels + 1);
            LevelProgress::NoteWorldReward(earlier);
            LevelProgress::OpenWorld(earlier + 1);
        }
        Reach(world, level);
    });
    return true;
}

void DeletePrefs::DeleteKey() {
    bool hasLevel = !txtLevel->Value().empty() && !txtRank->Value().empty();
    auto level = Number(*txtLevel), rank = Number(*txtRank);
    if (hasLevel && (!level || !rank)) return;
    if (hasLevel) LevelProgress::TakeBack(GameSetting.IDWorldMap, *level, *rank);
    if (Store().HasKey(txtKey->Value())) UserDataUtils::DeleteKey(txtKey->Value());
    for (auto& input : {txtLevel, txtRank, txtKey}) input->Set("");
}

void DeletePrefs::Unlock() {
    auto world = Number(*txtRank), level = Number(*txtLevel);
    auto hub = UIMapHandle::Instance();
    if (hub && world && level && JumpToLevel(*world, *level)) hub->LoadingMap(*world);
}

void DeletePrefs::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("txtLevel", txtLevel);
    f("txtRank", txtRank);
    f("txtKey", txtKey);
    f.Action("DeleteKey", &DeletePrefs::DeleteKey);
    f.Action("Unlock", &DeletePrefs::Unlock);
}
