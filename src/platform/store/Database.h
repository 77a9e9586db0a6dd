// A SQLite file. Questions are plain SQL; values from elsewhere never go into their text but in place of the marks:
//     for (auto& row : database.Ask("select key, value from save where player = ?", {id})) ...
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
    using Cell = std::variant<int64_t, double, std::string>;  // what the file leaves empty reads as 0
    using Row = std::vector<Cell>;

    enum class For { Reading, Writing };  // who writes may find no file: then there is an empty one
    Database(const std::filesystem::path& file, For purpose);  // throws, as Ask does

    std::vector<Row> Ask(const std::string& question, const Row& values = {});

  private:
    using Query = std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)>;
    void Check(bool good) const;

    std::unique_ptr<sqlite3, int (*)(sqlite3*)> opened;
    std::map<std::string, Query> queries;  // each is understood once
};
