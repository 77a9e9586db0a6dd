// Collects the player's changed and deleted keys for the next sync with the game server, identifies the player to
// the server, and restores saved games from there. A saved game, or save, is a JSON object of stored keys and
// values.
#pragma once
#include <string>
#include <vector>

#include "platform/base/Json.h"
#include "platform/storage/StoredValues.h"

// Key of the time when the player last made progress, here or in a restored save: "20260131182005".
inline constexpr const char* LastPlayedKey = "LastPlayed";
inline constexpr const char* LastSyncKey = "SYNC_LAST_TIME";  // the game server's time of the last sync
// Key of the list of all keys written by UserDataUtils and not deleted since, with their types:
// {"GameLost":0,"Decorate":2}.
inline constexpr const char* KeyTypesKey = "LIST_KEY_IN_GAME";

// Keys of the player's accounts. GetUserID() and the functions after it explain the values.
inline constexpr const char *ServerPlayerIdKey = "SYNC_USER_ID", *ServerUserNameKey = "SYNC_USERNAME";
inline constexpr const char* LoginTypeKey = "SYNC_LOGIN_TYPE";
inline constexpr const char *SocialIdKey = "fb_id", *SocialNameKey = "fb_name";
inline constexpr const char* SyncedSocialNameKey = "USERNAME_CLOUD";

struct UserDataSyncTaskState {
    Json DataNeedSync = Json::Object{};       // changed keys with their latest values
    std::vector<std::string> KeyNeedDelSync;  // deleted keys

    void AddSyncKey(const std::string& key, const Json& value);
    void DeleteSyncKey(const std::string& key);
    bool IsNeedSync() const { return !DataNeedSync.Fields().empty() || !KeyNeedDelSync.empty(); }
    static Json GetAllDataSync();                     // all synced keys with their stored values
    static bool IsDeviceKey(const std::string& key);  // belongs to this device, so it is neither sent nor restored
    // Returns true for keys such as settings and the social login, which aren't deleted when a save replaces the
    // old progress.
    static bool SurvivesRestore(const std::string& key);
    static bool IsProgressKey(const std::string& key);  // records something that the player has done or owns

    static bool IsUsableSave(const std::string& save);  // the save is readable and not empty
    // Writes the values of a save to local storage. If `clearAllOldData` is 1, first deletes all keys except those
    // for which SurvivesRestore() is true. If the save is unreadable, returns false and changes nothing.
    // Accepts an empty save, unlike IsUsableSave().
    bool ForceUseDataFromServer(const std::string& save, int clearAllOldData);
    // Returns the stored values of a device as they would be after ForceUseDataFromServer(save, 1). The save must be
    // usable.
    static StoredValues ReplaceProgress(StoredValues values, const std::string& save);

    static std::string GetUserID();  // the number that the server gave the player; "0" before the first login
    static std::string GetUserName();  // not a name: the id on the social network, or the device id without a login
    static std::string GetUserFullName();   // the name on the social network
    static std::string GetUserNameCloud();  // the same name, from a key that is synced
    static std::string GetLoginType();      // "0": by device id, "1": by the id on the social network
    static std::string GetDeviceID();
    // Returns platformId if it is usable. Otherwise creates a random id and stores it.
    static std::string CreateNewDeviceID(const std::string& platformId);
    static std::string GetOSType() { return "ANDROID"; }  // also on Linux
};

extern UserDataSyncTaskState UserDataSyncTask;
