// The players that the local game server knows, and their progress: one database with a row for each stored key, so a small
// change costs a small write.
#pragma once
#include <optional>

#include "platform/base/Json.h"
#include "platform/storage/Database.h"

struct TestPlayer {
    int64_t id = 0;
    std::string device{}, username{};  // the login name; only one of them is set
    std::string stamp = "0";           // of the last write
    std::string previousStamp = "0";   // the stamp that the device sent with that write
    std::string lastDevice{};          // the device that sent it

    int64_t RevisionOf(const std::string& text) const;  // counts this player's stamps from 1; 0 for any other stamp
};

class TestPlayers {
  public:
    explicit TestPlayers(const std::filesystem::path& folder);

    std::optional<TestPlayer> Find(int64_t id);
    std::optional<TestPlayer> FindDevice(const std::string& device);
    std::optional<TestPlayer> FindName(const std::string& username);
    TestPlayer Add(const std::string& device, const std::string& username);

    std::string Save(int64_t player);  // the saved game as a JSON object
    bool HasWonLevel(int64_t player);
    // Stores the changes, their sender and the new stamp in one transaction. `everything` also deletes keys that `keys`
    // lacks.
    void Write(TestPlayer& player, const Json& keys, const Json& removed, bool everything);

    int RecordScore(int64_t player, const std::string& level, int score);  // the player's best, including this one

  private:
    std::optional<TestPlayer> FindBy(const char* column, const Database::Cell& value);
    void Change(int64_t player, const Json& keys, const Json& removed, bool everything);
    Database db;
};
