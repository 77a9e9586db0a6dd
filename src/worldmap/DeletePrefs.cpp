/*
 * Edits the player's saved progress from typed values. One action takes back a level, deletes a
 * single stored key or does both; the other jumps to a level of a chosen world. Each action parses
 * its numbers before it writes anything. A jump calls Reach once for each earlier world, as
 * finished, and once for the target world.
 */
#include "worldmap/DeletePrefs.h"

#include <charconv>

#include "app/LevelSetup.h"
#include "platform/scene/FieldList.h"
#include "platform/store/KeyValueStore.h"
#include "platform/widgets/TextInput.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "state/UserDataUtils.h"
#include "worldmap/UIMapHandle.h"

REGISTER_COMPONENT(DeletePrefs);

namespace {
// The whole text must be a number: "", "12a", " 5" and values too large for int give no result.
// "-3" passes, so a result can be negative.
std::optional<int> Number(const TextInput& input) {
    const std::string& text = input.Value();
    int number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return number;
}

// The underscore keeps keys distinct: world 1, level 12 ends in "1_12", but world 11, level 2 in
// "11_2".
std::string OfLevel(const char* key, int world, int level) {
    return key + std::to_string(world) + "_" + std::to_string(level);
}

void Reach(int world, int level) {  // one beyond its last: it is finished
    std::string w = std::to_string(world);
    // In a world of 40 levels, level 41 is stored as 40 here, while the key count below also
    // becomes 40.
    UserDataUtils::SetInt("Levels" + w, std::min(level, FindWorld(world)->levels));
    UserDataUtils::SetInt("CurentKey" + w, level - 1);
    for (int before = 1; before < level; ++before)
        UserDataUtils::SetString(OfLevel("GetKeyDone_", world, before), "ok");
    // The lowest of 11, 21, 31 and so on that is not below the level: 11 gives 11, but 12 gives
    // 21.
    UserDataUtils::SetInt("LevelKeyLock" + w, std::max(1, (level + 8) / 10) * 10 + 1);
    for (const Restaurant& one : Restaurants)
        if (one.world == world && one.id > 1 && one.firstLevel < level)
            UserDataUtils::SetInt("UnlockRes" + std::to_string(one.id), 1);
}
}  // namespace

// A rank of 3 leaves 2 stars stored; a rank of 0 leaves the stored stars alone.
void TakeBackLevel(int world, int level, int rank) {
    Store().Batch([&] {
        UserDataUtils::DeleteKey(OfLevel("GetKeyDone_", world, level));
        if (rank > 0) UserDataUtils::SetInt(OfLevel("RankLevel_", world, level), rank - 1);
    });
}

bool JumpToLevel(int world, int level) {
    const World* its = FindWorld(world);
    if (!its || level < 1 || level > its->levels) return false;
    Store().Batch([&] {
        UserDataUtils::SetInt("WorldMap", world);
        for (int earlier = 1; earlier < world; ++earlier) {
            Reach(earlier, FindWorld(earlier)->levels + 1);
            UserDataUtils::SetString("RewardWorld" + std::to_string(earlier), "done");
            UserDataUtils::SetString("UnlockWorld" + std::to_string(earlier + 1), "ok");
        }
        Reach(world, level);
    });
    return true;
}

void DeletePrefs::DeleteKey() {
    bool hasLevel = !txtLevel->Value().empty() && !txtRank->Value().empty();
    auto level = Number(*txtLevel), rank = Number(*txtRank);
    // With only one of the two fields filled, the level is skipped and the key is still handled.
    // If both are filled but one isn't a number, nothing changes and the input stays.
    if (hasLevel && (!level || !rank)) return;
    if (hasLevel) TakeBackLevel(GameSetting.IDWorldMap, *level, *rank);
    if (Store().HasKey(txtKey->Value())) UserDataUtils::DeleteKey(txtKey->Value());
    for (auto& input : {txtLevel, txtRank, txtKey}) input->Set("");
}

void DeletePrefs::Unlock() {
    // Here txtRank holds the number of the world, not a rank.
    auto world = Number(*txtRank), level = Number(*txtLevel);
    const World* its = world ? FindWorld(*world) : nullptr;
    if (!its || !level || !HasScene(its->scene)) return;
    auto hub = UIMapHandle::Instance();
    if (JumpToLevel(*world, *level) && hub) hub->LoadingMap(*world);
}

void DeletePrefs::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("txtLevel", txtLevel);
    f("txtRank", txtRank);
    f("txtKey", txtKey);
    f.Action("DeleteKey", &DeletePrefs::DeleteKey);
    f.Action("Unlock", &DeletePrefs::Unlock);
}
