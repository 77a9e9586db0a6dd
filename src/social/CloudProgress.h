// Resolves a conflict between the saved game on this device and the one on the game server: describes both, and
// continues with the one that the player chooses in SceneSyncDataController. The game that the server offers is
// kept in local storage, so the player is asked again after a restart.
#pragma once
#include <string>

// Storage key that exists from a login to the social network until the next sync with the game server, or until the
// player has chosen between two saved games.
inline constexpr const char* UnsyncedLoginKey = "NewLogin";

// Storage keys of the saved game that the server offers, and of the server's time for it.
inline constexpr const char *OfferedSaveKey = "SYNC_DATA_CLOUD", *OfferedSaveTimeKey = "SYNC_LAST_TIME_CLOUD";
inline constexpr const char* HasOfferedSaveKey = "IS_NEED_CHOICE_SYNC";      // exists while a game is offered
inline constexpr const char* ClearAllOldDataKey = "SYNC_DATA_CLOUD_DELKEY";  // for ForceUseDataFromServer()

struct SavedGame {             // a summary, as SceneSyncDataController shows it
    std::string level, world;  // "15-2" (level 15, star 2) and the text key for its world
    int coins = 0, gems = 0;
    std::string time;  // of the last change, "2026/01/31 18:20:05"

    static SavedGame OfDevice();
    static SavedGame OfCloud();  // the game that the server offers
};

// True if the server offers a game that would overwrite unsynced progress on this device.
bool MustChooseSave();
// If the player may want the other game back, these two keep it in the file values.replaced; docs/operating.md says how
// support restores it. UseCloudProgress returns false and changes nothing if the offered game can't be used.
bool UseCloudProgress();
void KeepLocalProgress();
void DeleteOfferedSave();  // deletes the offer without making a choice
