// Collects the player's changed and deleted keys for the next sync with the game server, identifies the player to
// the server, and restores saved games from there. A saved game, or save, is a JSON object of stored keys and
// values.
#pragma once
#include <string>
#include <vector>

#include "platform/base/Json.h"

// Key of the time when the player last made progress, here or in a restored save: "20260131182005".
inline constexpr const char* LastPlayedKey = "LastPlayed";

struct UserDataSyncTaskState {
    Json DataNeedSync = Json::Object{};       // changed keys with their latest values
    std::vector<std::string> KeyNeedDelSync;  // deleted keys

    void AddSyncKey(const std::string& key, const Json& value);
    void DeleteSyncKey(const std::string& key);
    bool IsNeedSync() const { return !DataNeedSync.Fields().empty() || !KeyNeedDelSync.empty(); }
    static Json GetAllDataSync();                     // all synced keys with their stored values
    static bool IsDeviceKey(const std::string& key);  // belongs to this device, so it is neither sent nor restored
    // Returns true for keys such as settings and the social login. They keep their value when a save without them
    // is restored; all other keys are deleted.
    static bool SurvivesRestore(const std::string& key);
    static bool IsProgressKey(const std::string& key);  // records something that the player has done or owns

    static bool IsUsableSave(const std::string& save);  // the save is readable and not empty
    // Restores a save. If `clearAllOldData` is 1, deletes the old progress first. If the save can't be used,
    // returns false and changes nothing.
    bool ForceUseDataFromServer(const std::string& save, int clearAllOldData);

    static std::string GetUserID();        // "0" before the first login
    static std::string GetUserName();      // the user name of the cloud login, otherwise the device id
    static std::string GetUserFullName();  // the name on the social network
    static std::string GetUserNameCloud();
    static std::string GetLoginType();  // "0": by device id, "1": by cloud user name
    static std::string GetDeviceID();
    static std::string CreateNewDeviceID(const std::string& platformId);  // returns platformId if it is usable
    static std::string GetOSType() { return "ANDROID"; }  // the only platform that the server knows
};

extern UserDataSyncTaskState UserDataSyncTask;
