/*
 * Reduces a saved game to one SHA-256 hash of its progress entries and keeps such hashes in a
 * single storage string behind the player's id. SetHash begins that string, AddHash extends it,
 * and HasHash searches it.
 */
#include "social/SharedProgress.h"

#include <set>

#include "platform/net/Digest.h"
#include "platform/storage/KeyValueStore.h"
#include "state/UserDataSyncTask.h"

namespace {
std::string WithPlayerId(const std::string& hash) { return UserDataSyncTask.GetUserID() + " " + hash; }
}  // namespace

std::string SharedProgress::HashOf(const Json& progress) {
    std::set<std::string> entries;  // sorted, so that the order of the keys doesn't matter
    for (auto& [key, value] : progress.Fields())
        if (UserDataSyncTaskState::IsProgressKey(key))
            entries.insert(Json(key).Serialize() + value.Serialize());
    std::string text;
    for (const std::string& entry : entries) text += entry;
    return Sha256(text);
}
std::string SharedProgress::LocalHash() { return HashOf(UserDataSyncTask.GetAllDataSync()); }

void SharedProgress::SetHash(const std::string& hash) { Storage().SetString(HashesKey, WithPlayerId(hash)); }
// Relies on an earlier SetHash for the id: "7 A" becomes "7 A B". Without one, HasHash would find
// no id in front.
void SharedProgress::AddHash(const std::string& hash) {
    Storage().SetString(HashesKey, Storage().GetString(HashesKey) + " " + hash);
}
bool SharedProgress::HasHash(const std::string& hash) {
    const std::string recorded = Storage().GetString(HashesKey);
    // The prefix ends with a space, so player 12 doesn't match a record of player 123.
    const bool isSamePlayer = recorded.starts_with(WithPlayerId(""));
    return isSamePlayer && recorded.find(hash) != recorded.npos;
}
