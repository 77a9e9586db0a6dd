// Collects the player's changed and deleted keys for the next sync with the game server, identifies him to the server,
// and takes over games saved there.
#pragma once
#include <string>
#include <vector>

#include "platform/base/Json.h"

// Key of the time when the player last did something, here or in a saved game that was taken over: "20260131182005".
inline constexpr const char* LastPlayed = "LastPlayed";

struct UserDataSyncTaskState {
    Json DataNeedSync = Json::Object{};       // changed keys with their latest values
    std::vector<std::string> KeyNeedDelSync;  // deleted keys

    void AddSyncKey(const std::string& key, const Json& value);
    void DeleteSyncKey(const std::string& key);
    bool IsNeedSync() const { return !DataNeedSync.Fields().empty() || !KeyNeedDelSync.empty(); }
    static Json GetAllDataSync();                   // every synced key that the store holds
    static bool IsIgnored(const std::string& key);  // belongs to this device, so it is never sent or taken over
    // Kept when another saved game is taken over, unless that has a value of its own: the settings, the social login.
    static bool OutlivesProgress(const std::string& key);
    static bool IsPlayerProgress(const std::string& key);  // it stands for something that the player has done or owns

    static bool IsProgress(const std::string& save);  // it is readable and not empty
    // Takes over a saved game, a JSON object of keys and values; `clearAllOldData` 1 deletes the old progress first.
    // False if it can't be used; then nothing has changed.
    bool ForceUseDataFromServer(const std::string& save, int clearAllOldData);

    static std::string GetUserID();        // "0" before the first login
    static std::string GetUserName();      // of the cloud login, otherwise the device's id
    static std::string GetUserFullName();  // from the social network
    static std::string GetUserNameCloud();
    static std::string GetLoginType();  // "0" by device, "1" by cloud user name
    static std::string GetDeviceID();
    static std::string CreateNewDeviceID(const std::string& platformId);  // returns the platform's id if usable
    static std::string GetOSType() { return "ANDROID"; }  // the only platform that the server knows
};

extern UserDataSyncTaskState UserDataSyncTask;
