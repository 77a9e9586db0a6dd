#include "social/CloudProgress.h"

#include <algorithm>
#include <filesystem>
#include <functional>

#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/storage/StoredValues.h"
#include "shop/GroupRewardIAP.h"
#include "shop/Purchases.h"
#include "social/BestLevel.h"
#include "social/SharedProgress.h"
#include "social/UserDataSyncBehavior.h"
#include "state/GameConstan.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "state/StoredKeys.h"
#include "state/UserDataSyncTask.h"
#include "state/UserDataUtils.h"

namespace {
// Unlocks all levels up to `level`, which is counted through all worlds. Also gives the player all keys of the
// worlds before it, one for each level. Never lowers a value. This is for saves in which only "MAX_LEVEL" was raised,
// as testers do with PlayOnOtherDevice (OnlineTab.cpp).
void UnlockWorldsUpTo(int level) {
    for (const World& world : Worlds) {
        LevelProgress::UnlockLevelsUpTo(world.id, std::clamp(level, 1, world.levelCount));
        if (level <= world.levelCount || &world == std::end(Worlds) - 1) {
            if (!Storage().HasKey(CurrentWorldKey) && world.id > 1)
                UserDataUtils::SetInt(CurrentWorldKey, world.id);
            return;
        }
        if (LevelProgress::KeyCount(world.id) < world.levelCount)
            LevelProgress::SetKeyCount(world.id, world.levelCount);
        LevelProgress::UnlockWorld(world.id + 1);
        level -= world.levelCount;
    }
}

// Turns "20260131182005" into "2026/01/31 18:20:05". Ignores what follows the seconds.
std::string FormatTimestamp(const std::string& timestamp) {
    if (timestamp.size() < 14) return "";
    auto digits = [&](size_t begin, size_t count) { return timestamp.substr(begin, count); };
    return digits(0, 4) + "/" + digits(4, 2) + "/" + digits(6, 2) + " " + digits(8, 2) + ":" + digits(10, 2) +
           ":" + digits(12, 2);
}

SavedGame Describe(BestLevel best, const std::function<bool(int world)>& isUnlocked, int coins, int gems,
                   const std::string& timestamp) {
    const World* nextWorld = FindWorld(best.world + 1);
    // The next world may be unlocked although the player has won nothing there yet.
    if (nextWorld && best.level == FindWorld(best.world)->levelCount && isUnlocked(nextWorld->id)) {
        best.world = nextWorld->id;
        best.level = best.star = 1;
    }
    return {.level = best.globalLevel ? best.LevelAndStar() : "1",
            .world = best.WorldNameTextKey(),
            .coins = coins,
            .gems = gems,
            .time = FormatTimestamp(timestamp)};
}

// Records that the player has chosen and that this device knows the server's game. After that, the server accepts
// progress from this device again.
void RecordChoice(const std::string& serverSave, const std::string& serverTimestamp) {
    DeleteOfferedSave();
    Storage().SetString(LastSyncKey, serverTimestamp);
    SharedProgress::SetHash(SharedProgress::HashOf(Json::Parse(serverSave)));
}

// Synced storage key that changes whenever the player rejects the server's game. Another device, which then takes the
// chosen game without a question, sees by it that this game doesn't continue its own.
constexpr const char* LastChoiceKey = "LastSaveChoice";

// Also false if the new game lacks stars of the old one, which never happens in one saved game. Support may have replaced
// it on the server.
bool Continues(const Json& newGame, const Json& oldGame) {
    auto isMissing = [&](const auto& entry) {
        return entry.first.starts_with("RankLevel_") && newGame[entry.first].Int() < entry.second.Int();
    };
    return newGame[LastChoiceKey].Text() == oldGame[LastChoiceKey].Text() &&
           std::ranges::none_of(oldGame.Fields(), isMissing);
}

StoredValues ValuesOfDevice() {
    Storage().Flush();
    return ParseValues(ReadFile(TheDevice().DataFolder() / "values").value_or("")).value_or(StoredValues{});
}

// The player may have chosen the wrong game. Earlier copies stay, because it may be one of them that the player misses.
void KeepCopy(StoredValues values) {
    if (values.empty()) return;
    // The copy doesn't know what it shared with the server. So a player who gets it back can choose.
    values.erase(SharedProgress::HashesKey);
    const std::string name = (TheDevice().DataFolder() / "values.replaced").string();
    std::string file = name;
    for (int number = 2; std::filesystem::exists(file); ++number) file = name + "-" + std::to_string(number);
    WriteFileAtomically(file, FormatValues(values));
}
}  // namespace

SavedGame SavedGame::OfDevice() {
    // If it isn't known when the player last made progress, the time of the last sync is shown instead.
    return Describe(BestLevel::OfPlayer(), &LevelProgress::IsWorldUnlocked, GameConstan.GetCoin(),
                    GameConstan.GetGem(), Storage().GetString(LastPlayedKey, Storage().GetString(LastSyncKey)));
}

SavedGame SavedGame::OfCloud() {
    Json save = Json::Parse(Storage().GetString(OfferedSaveKey));
    auto isUnlocked = [&](int world) { return LevelProgress::IsWorldUnlockedIn(save, world); };
    return Describe(BestLevel::Parse(save[BestLevelKey].Text()), isUnlocked,
                    static_cast<int>(save[CoinsKey].Int()), static_cast<int>(save[GemsKey].Int()),
                    Storage().GetString(OfferedSaveTimeKey));
}

void DeleteOfferedSave() {
    for (const char* key :
         {HasOfferedSaveKey, OfferedSaveKey, ClearAllOldDataKey, OfferedSaveTimeKey, UnsyncedLoginKey})
        Storage().DeleteKey(key);
}

bool MustChooseSave() {
    return UserDataSyncBehavior::IsServerSaveOffered() && !SharedProgress::HasHash(SharedProgress::LocalHash());
}

bool UseCloudProgress() {
    std::string save = Storage().GetString(OfferedSaveKey), timestamp = Storage().GetString(OfferedSaveTimeKey);
    if (!UserDataSyncTask.IsUsableSave(save)) return false;  // an empty save would wipe the player's progress
    Log("the server's saved game (level " + SavedGame::OfCloud().level +
        ") replaces the one on this device (level " + SavedGame::OfDevice().level + ")");
    // Responses to earlier requests are about the old game, so a new session ignores them.
    if (auto sync = UserDataSyncBehavior::Instance()) sync->StartNewSession();
    const std::string purchaseHistory = Storage().GetString(Purchases::HistoryKey);
    const Json newGame = Json::Parse(save);
    if (MustChooseSave() || !Continues(newGame, UserDataSyncTask.GetAllDataSync()))
        KeepCopy(ValuesOfDevice());
    Storage().Batch([&] {
        Purchases::ClearHistory();
        // ClearAllOldDataKey holds 1 if the server wants the old progress to be deleted first.
        UserDataSyncTask.ForceUseDataFromServer(save, Storage().GetInt(ClearAllOldDataKey));
        UnlockWorldsUpTo(BestLevel::Parse(newGame[BestLevelKey].Text()).globalLevel);
        RecordChoice(save, timestamp);  // after ForceUseDataFromServer, which may delete old keys
        Storage().SetString(LastPlayedKey, timestamp);
        GroupRewardIAP::DropRewardsOfOldSave();
        // Purchases made in the old game aren't lost: those that the new game lacks are delivered again.
        GroupRewardIAP::AddCarriedOver(Purchases::CarryOver(purchaseHistory));
        // The carried-over purchases may have changed the game, so its new hash is recorded, too.
        SharedProgress::AddHash(SharedProgress::LocalHash());
    });
    Storage().Flush();
    return true;
}

void KeepLocalProgress() {
    if (auto sync = UserDataSyncBehavior::Instance()) sync->StartNewSession();
    const std::string rejectedSave = Storage().GetString(OfferedSaveKey),
                      timestamp = Storage().GetString(OfferedSaveTimeKey);
    if (UserDataSyncTask.IsUsableSave(rejectedSave))
        KeepCopy(UserDataSyncTask.ReplaceProgress(ValuesOfDevice(), rejectedSave));
    Storage().Batch([&] {
        RecordChoice(rejectedSave, timestamp);
        UserDataUtils::SetString(LastChoiceKey, timestamp);
        // Purchases made in the rejected game aren't lost: those that this game lacks are delivered again.
        GroupRewardIAP::AddCarriedOver(
            Purchases::CarryOver(Json::Parse(rejectedSave)[Purchases::HistoryKey].Text()));
    });
    Storage().Flush();
}
