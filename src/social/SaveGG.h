// Lets testers copy a saved game to a row of the online table "PlayerData". The copy holds the chosen level, the
// wallet and the upgrades of the burger kitchen. Fetching it doesn't change the game yet: the fetched copy waits in
// local storage until LoadServer applies it.
//
// Access to the table goes through Spreadsheet. Its default implementation saves changes only on this device.
#pragma once
#include <span>
#include <string>

#include "state/Singleton.h"

class SaveGG : public Singleton<SaveGG> {
  public:
    // Describes one value of the copy: where it is stored, and which numbers are valid.
    struct Value {
        const char* column;
        const char* copyKey;     // storage key of the fetched value
        const char* upgradeKey;  // storage key of the kitchen upgrade; null for the other values
        int min, max;            // LoadServer refuses a copy with a value outside this range
    };
    static std::span<const Value> Values();
    static int CurrentValue(const Value& value);

    void Fetch();  // gets the online copy; if there is none, keeps the one fetched last
    // Applies the fetched copy to this device, without contacting a server. If a value is invalid, changes nothing.
    bool LoadServer();
    void SaveCurrent();  // replaces the online copy with the game on this device

  private:
    static std::string PlayerId();  // the player id that marks this game's row in the table
};
