// An SQLite database file, for example with balance tables. Never put values into the query text: write question
// marks, and pass the values separately.
//     for (auto& row : database.Query("select key, value from save where player = ?", {id})) ...
#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <variant>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

class Database {
  public:
    using Cell = std::variant<int64_t, double, std::string>;  // NULL reads as 0
    using Row = std::vector<Cell>;

    enum class Access { ReadOnly, ReadWrite };                   // `ReadWrite` also creates a missing file
    Database(const std::filesystem::path& file, Access access);  // throws on errors, as Query does

    std::vector<Row> Query(const std::string& sql, const Row& values = {});

  private:
    using Statement = std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)>;
    void Check(bool ok) const;  // if false, throws SQLite's last error message

    std::unique_ptr<sqlite3, int (*)(sqlite3*)> connection;
    std::map<std::string, Statement> preparedStatements;  // by query text
};
