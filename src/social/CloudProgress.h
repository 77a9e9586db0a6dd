// The two saved games that can be in conflict, on this device and on the game server: what each of them holds,
// and how to continue with either. The player chooses one in SceneSyncDataController. The offered game is kept
// in local storage, so the player is asked again after a restart.
#pragma once
#include <string>

// Storage key that exists from a login by name until the game server and this device hold the same game.
inline constexpr const char* NewLoginKey = "NewLogin";

struct SavedGame {             // as shown on a card
    std::string level, world;  // "15-2" and the text key for its world
    int coins = 0, gems = 0;
    std::string time;  // of the last change, "2026/01/31 18:20:05"

    static SavedGame OfDevice();
    static SavedGame OfCloud();
};

bool MustChooseSave();  // the server offers a game, and this device holds progress that the server has never had
bool UseCloudProgress();  // returns false and changes nothing if the offered game can't be used
void KeepLocalProgress();
void ForgetOfferedProgress();  // deletes the offer without making a choice
