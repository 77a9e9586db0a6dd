#include "social/SharedProgress.h"

#include <set>

#include "platform/net/Digest.h"
#include "platform/storage/KeyValueStore.h"
#include "state/UserDataSyncTask.h"

namespace {
constexpr const char* Key = "SYNC_CONTENT";

std::string ForThisPlayer(const std::string& content) { return UserDataSyncTask.GetUserID() + " " + content; }
}  // namespace

std::string SharedProgress::ContentOf(const Json& progress) {
    std::set<std::string> lines;
    for (auto& [key, value] : progress.Fields())
        if (UserDataSyncTaskState::IsPlayerProgress(key)) lines.insert(Json(key).Write() + value.Write());
    std::string all;
    for (const std::string& line : lines) all += line;
    return Sha256(all);
}
std::string SharedProgress::ContentHere() { return ContentOf(UserDataSyncTask.GetAllDataSync()); }

void SharedProgress::Record(const std::string& content) { Storage().SetString(Key, ForThisPlayer(content)); }
void SharedProgress::RecordAlso(const std::string& content) {
    Storage().SetString(Key, Storage().GetString(Key) + " " + content);
}
bool SharedProgress::Matches(const std::string& content) {
    const std::string recorded = Storage().GetString(Key);
    return recorded.starts_with(ForThisPlayer("")) && recorded.find(content) != recorded.npos;
}
