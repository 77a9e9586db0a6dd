// A copy of the saved game for testers, in a row of the online table "PlayerData": level, wallet and upgrades of
// the burger kitchen. The last copy that was fetched is kept in local storage, beside the game that it may
// replace.
#pragma once
#include "state/Singleton.h"

class SaveGG : public Singleton<SaveGG> {
  public:
    struct Value {
        const char* column;
        const char* copyKey;     // storage key of the fetched value
        const char* upgradeKey;  // storage key of the kitchen upgrade; null for the other values
        int min, max;
    };
    static std::span<const Value> Values();
    static int CurrentValue(const Value& value);

    void Fetch();        // keeps the last copy if there is none online
    bool LoadServer();   // replaces the game with the copy, completely or not at all
    void SaveCurrent();  // replaces the copy with the game

  private:
    static std::string Owner();
};
