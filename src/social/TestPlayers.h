// The database of the local game server (TestServer.h): its players and their progress. Each storage key of a
// saved game has its own row, so a small change costs a small write.
#pragma once
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>

#include "platform/base/Json.h"
#include "platform/storage/Database.h"

// A player's account. Each write to the saved game gives it a new, unique timestamp, which the device sends with its
// next write.
struct TestPlayer {
    int64_t id = 0;
    std::string loginDevice{}, username{};  // one is empty: players log in by device id or by user name
    std::string timestamp = "0";            // of the last write
    std::string previousTimestamp = "0";    // the timestamp that the device sent with that write
    std::string lastDevice{};               // the device that sent that write

    // Writes are numbered from 1. Returns the number of the write that created the timestamp in `text`, or 0 if this
    // isn't a timestamp of this player.
    int64_t NumberOfWrite(const std::string& text) const;
};

class TestPlayers {
  public:
    explicit TestPlayers(const std::filesystem::path& folder);

    std::optional<TestPlayer> Find(int64_t id);
    std::optional<TestPlayer> FindByDevice(const std::string& device);
    std::optional<TestPlayer> FindByName(const std::string& username);
    TestPlayer Add(const std::string& device, const std::string& username);

    std::string SavedGameJson(int64_t player);  // the saved game as a JSON object
    bool HasWonAnyLevel(int64_t player);
    // Stores the changes, the device that sent them and a new timestamp in one transaction. `newValues` maps
    // storage keys to values. `replaceAll` also deletes every key that isn't in `newValues`.
    void Write(TestPlayer& player, const Json& newValues, const Json& removedKeys, bool replaceAll);

    // Returns the player's best score in this level, including the new one. A score of 0 only asks for the best.
    int RecordScore(int64_t player, const std::string& level, int score);

    // Messages between players of the test social network (TestFriends.h), by user name. They wait here until the
    // recipient's game deletes them.
    void AddMessage(const std::string& recipient, const std::string& sender, const std::string& type);
    Json::List MessagesTo(const std::string& recipient);  // objects with "id", "from" and "type"
    bool DeleteMessage(const std::string& id);            // false if there is none, or no longer

  private:
    std::optional<TestPlayer> FindBy(const char* column, const Database::Cell& value);
    void ChangeKeys(int64_t player, const Json& newValues, const Json& removedKeys, bool replaceAll);
    Database db;
};
