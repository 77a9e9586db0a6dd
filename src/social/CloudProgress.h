// Two saved games, one on this device and one on the game server: what each of them holds, and going on with either. Which
// one, the player says (SceneSyncDataController). The offered one waits in the store, so a closed game asks again.
#pragma once
#include <string>

// Stored from a login by name until the game server and this device hold the same game.
inline constexpr const char* NewLogin = "NewLogin";

struct SavedGame {             // as a card shows it
    std::string level, world;  // "15-2", the term of its world
    int coins = 0, gems = 0;
    std::string time;  // when it last changed, "2026/01/31 18:20:05"

    static SavedGame OfDevice();
    static SavedGame OfCloud();
};

bool MustChoose();        // a game is offered, and this one holds what the server has never had
bool UseCloudProgress();  // false if it cannot be used: then nothing has changed
void KeepLocalProgress();
void ForgetOfferedProgress();  // without having chosen
