// What the game server has still to hear of: changed and deleted keys of the player since the last sync; who
// the player is to the server; and how a game saved there becomes the one on this device.
#pragma once
#include <string>
#include <vector>

#include "platform/base/Json.h"

// Stored when the player has done something, here or in the saved game that was taken over: "20260131182005".
inline constexpr const char* LastPlayed = "LastPlayed";

struct UserDataSyncTaskState {
    Json DataNeedSync = Json::Object{};       // changed keys with their latest values
    std::vector<std::string> KeyNeedDelSync;  // deleted keys

    void AddSyncKey(const std::string& key, const Json& value);
    void DeleteSyncKey(const std::string& key);
    bool IsNeedSync() const { return !DataNeedSync.Fields().empty() || !KeyNeedDelSync.empty(); }
    static Json GetAllDataSync();                   // every synced key that the store holds
    static bool IsIgnored(const std::string& key);  // belongs to this device: never sent, never taken over
    // Stays when another saved game comes, unless that one brings its own: the settings, the social login.
    static bool OutlivesProgress(const std::string& key);
    static bool IsPlayed(const std::string& key);  // tells of something that the player has done or owns

    static bool IsProgress(const std::string& save);  // it can be read whole and holds anything at all
    // Takes over a saved game, a JSON object of keys and values; with `clearAllOldData` 1 nothing of the old
    // progress stays. False if it cannot be used: then nothing has changed.
    bool ForceUseDataFromServer(const std::string& save, int clearAllOldData);

    static std::string GetUserID();        // "0" before the first login
    static std::string GetUserName();      // of the cloud login, else the device
    static std::string GetUserFullName();  // as the social network has it
    static std::string GetUserNameCloud();
    static std::string GetLoginType();  // "0" by device, "1" by cloud user name
    static std::string GetDeviceID();
    static std::string CreateNewDeviceID(const std::string& ofPlatform);  // that, if it is usable
    static std::string GetOSType() { return "ANDROID"; }  // the one platform that the server knows
};

extern UserDataSyncTaskState UserDataSyncTask;
