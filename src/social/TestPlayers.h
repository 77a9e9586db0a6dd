// Whom the game server of this machine knows, and the progress it keeps for them: one file, a row for each stored key. So
// a small change costs a small write.
#pragma once
#include <optional>

#include "platform/base/Json.h"
#include "platform/store/Database.h"

struct TestPlayer {
    int64_t id = 0;
    std::string device{}, username{};  // how he logs in: by one of them
    std::string stamp = "0";           // of the last write
    std::string before = "0";          // the stamp that came with it
    std::string writer{};              // the device that sent it

    int64_t NumberOf(const std::string& his) const;  // the first stamp is 1; 0: that is none of his
};

class TestPlayers {
  public:
    explicit TestPlayers(const std::filesystem::path& folder);

    std::optional<TestPlayer> Find(int64_t id);
    std::optional<TestPlayer> FindDevice(const std::string& device);
    std::optional<TestPlayer> FindName(const std::string& username);
    TestPlayer Add(const std::string& device, const std::string& username);

    std::string Save(int64_t player);  // a JSON object
    bool HasWonLevel(int64_t player);
    // Notes what changed, who sent it and the new stamp, in one write. With `everything` what `keys` lacks goes.
    void Write(TestPlayer& player, const Json& keys, const Json& removed, bool everything);

    int RecordScore(int64_t player, const std::string& level, int score);  // his best, with this one

  private:
    std::optional<TestPlayer> FindBy(const char* column, const Database::Cell& value);
    void Change(int64_t player, const Json& keys, const Json& removed, bool everything);
    Database file;
};
