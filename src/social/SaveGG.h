// The testers' copy of a saved game, a row of the online table "PlayerData": level, wallet and what the burger kitchen has been
// upgraded to. What was fetched last waits in the store beside the game it may replace.
#pragma once
#include "state/Singleton.h"

class SaveGG : public Singleton<SaveGG> {
  public:
    struct Value {
        const char* column;
        const char* copy;     // where the store keeps the fetched one
        const char* upgrade;  // of a level in the kitchen: where that is stored
        int least, most;
    };
    static std::span<const Value> Values();
    static int Current(const Value& value);

    void Fetch();        // a copy that is not there leaves the last one
    bool LoadServer();   // the copy becomes the game, all of it or nothing
    void SaveCurrent();  // the game becomes the copy

  private:
    static std::string Owner();
};
