#include "social/TestPlayers.h"

#include <algorithm>
#include <map>

#include "platform/base/Calendar.h"

namespace {
const std::string& Text(const Database::Cell& cell) { return std::get<std::string>(cell); }

// Returns "20260131182005-1234-7": the time (players get to see it), the player's id, and the number of this write.
std::string NewTimestamp(const TestPlayer& player) {
    std::string digits;
    for (char c : Now().ToString())
        if (c >= '0' && c <= '9') digits += c;
    // After a power cut, this database may lack the last writes. The timestamp that the device sent,
    // `previousTimestamp`, is then the later one.
    int64_t lastWrite =
        std::max(player.NumberOfWrite(player.timestamp), player.NumberOfWrite(player.previousTimestamp));
    return digits + "-" + std::to_string(player.id) + "-" + std::to_string(lastWrite + 1);
}

std::filesystem::path DatabaseIn(const std::filesystem::path& folder) {
    std::filesystem::create_directories(folder);
    return folder / "players.db";
}
}  // namespace

int64_t TestPlayer::NumberOfWrite(const std::string& text) const {
    const std::string infix = "-" + std::to_string(id) + "-";
    size_t position = text.find(infix);
    return position == std::string::npos ? 0 : Json(text.substr(position + infix.size())).Int();
}

// The columns `device`, `stamp`, `before` and `writer` hold loginDevice, timestamp, previousTimestamp and lastDevice
// of TestPlayer.
TestPlayers::TestPlayers(const std::filesystem::path& folder)
    : db(DatabaseIn(folder), Database::Access::ReadWrite) {
    for (const char* statement :
         {"pragma journal_mode = wal", "pragma synchronous = normal",
          "create table if not exists player (id integer primary key, device text, username text, "
          "stamp text, before text, writer text)",
          "create table if not exists save (player integer, key text, value text, "
          "primary key (player, key)) without rowid",
          "create table if not exists score (player integer, level text, best integer, "
          "primary key (player, level)) without rowid",
          "create table if not exists message (id integer primary key autoincrement, "
          "recipient text, sender text, type text)"})
        db.Query(statement);
}

std::optional<TestPlayer> TestPlayers::FindBy(const char* column, const Database::Cell& value) {
    auto found = db.Query(
        "select id, device, username, stamp, before, writer from player where " + std::string(column) + " = ?",
        {value});
    if (found.empty()) return {};
    auto& row = found[0];
    return TestPlayer{
        std::get<int64_t>(row[0]), Text(row[1]), Text(row[2]), Text(row[3]), Text(row[4]), Text(row[5])};
}
std::optional<TestPlayer> TestPlayers::Find(int64_t id) { return FindBy("id", id); }
std::optional<TestPlayer> TestPlayers::FindByDevice(const std::string& device) {
    return FindBy("device", device);
}
std::optional<TestPlayer> TestPlayers::FindByName(const std::string& username) {
    return FindBy("username", username);
}

TestPlayer TestPlayers::Add(const std::string& device, const std::string& username) {
    TestPlayer player{.loginDevice = device, .username = username};
    // Ids up to 100 belong to invented friends. The others are random, so that a device that comes from another
    // test server doesn't match a player of this one by accident.
    player.id =
        std::get<int64_t>(db.Query("insert into player values (101 + abs(random() % 1000000000), ?, ?, '0', "
                                   "'0', '') returning id",
                                   {device, username})[0][0]);
    return player;
}

std::string TestPlayers::SavedGameJson(int64_t player) {
    std::string save;
    for (auto& row : db.Query("select key, value from save where player = ?", {player}))
        save += (save.empty() ? "" : ",") + Json(Text(row[0])).Serialize() + ":" + Text(row[1]);
    return "{" + save + "}";
}

// These keys hold the highest unlocked level, of the whole game or of one world, so a value above 1 means a win. The
// cast reads "3-1" as 3; the second number is a star.
bool TestPlayers::HasWonAnyLevel(int64_t player) {
    return !db.Query(
                  "select 1 from save where player = ? "
                  "and key in ('MAX_LEVEL', 'Levels1', 'Levels2', 'Levels3') "
                  "and cast(trim(value, '\"') as integer) > 1",
                  {player})
                .empty();
}

void TestPlayers::Write(TestPlayer& player, const Json& newValues, const Json& removedKeys, bool replaceAll) {
    player.timestamp = NewTimestamp(player);
    const bool hasDeviceChanged = Find(player.id)->lastDevice != player.lastDevice;
    db.Query("begin immediate");
    try {
        ChangeKeys(player.id, newValues, removedKeys, replaceAll);
        db.Query("update player set stamp = ?, before = ?, writer = ? where id = ?",
                 {player.timestamp, player.previousTimestamp, player.lastDevice, player.id});
        db.Query("commit");
    } catch (...) {
        db.Query("rollback");
        throw;
    }
    // The first write after a change of devices must survive a power cut. Without it, the server would offer the
    // player the other device's game again.
    if (hasDeviceChanged) db.Query("pragma wal_checkpoint");
}

void TestPlayers::ChangeKeys(int64_t player, const Json& newValues, const Json& removedKeys, bool replaceAll) {
    std::map<std::string, std::string> storedValues;
    if (replaceAll)
        for (auto& row : db.Query("select key, value from save where player = ?", {player}))
            storedValues.emplace(Text(row[0]), Text(row[1]));
    for (auto& [key, value] : newValues.Fields()) {
        std::string text = value.Serialize();
        auto stored = storedValues.find(key);
        if (stored == storedValues.end() || stored->second != text)
            db.Query("insert or replace into save values (?, ?, ?)", {player, key, text});
        if (stored != storedValues.end()) storedValues.erase(stored);
    }
    auto remove = [&](const std::string& key) {
        db.Query("delete from save where player = ? and key = ?", {player, key});
    };
    // Only the keys that `newValues` lacks are left in `storedValues`.
    for (auto& [key, value] : storedValues) remove(key);
    for (const Json& key : removedKeys.Items()) remove(key.Text());
}

int TestPlayers::RecordScore(int64_t player, const std::string& level, int score) {
    auto best = db.Query(
        "insert into score values (?, ?, ?) on conflict do update set best = max(best, excluded.best) "
        "returning best",
        {player, level, int64_t{score}});
    return static_cast<int>(std::get<int64_t>(best[0][0]));
}

void TestPlayers::AddMessage(const std::string& recipient, const std::string& sender, const std::string& type) {
    db.Query("insert into message (recipient, sender, type) values (?, ?, ?)", {recipient, sender, type});
}

Json::List TestPlayers::MessagesTo(const std::string& recipient) {
    Json::List messages;
    for (auto& row : db.Query("select id, sender, type from message where recipient = ?", {recipient}))
        messages.emplace_back(Json::Object{
            {"id", std::to_string(std::get<int64_t>(row[0]))}, {"from", Text(row[1])}, {"type", Text(row[2])}});
    return messages;
}

bool TestPlayers::DeleteMessage(const std::string& id) {
    return !db.Query("delete from message where id = ? returning id", {id}).empty();
}
