// The configuration database, read completely into memory. Values are found by the position of their column, counted
// from 0, because newer databases keep the order of the columns. Names of tables and key columns ignore case.
#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

class ConfigTable;

class ConfigRow {
  public:
    using Cell = std::variant<int64_t, double, std::string>;

    ConfigRow(const ConfigTable& owner, std::vector<Cell> values) : table(&owner), cells(std::move(values)) {}
    int Int(int position) const;  // cuts off decimals; for a text that isn't a number, logs an error and returns 0
    float Real(int position) const;
    std::string Text(int position) const;
    const Cell& At(int position) const;  // throws if the table has no such column

  private:
    double Number(int position) const;

    const ConfigTable* table;
    std::vector<Cell> cells;
};

class ConfigTable {
  public:
    explicit ConfigTable(std::string tableName) : name(std::move(tableName)) {}
    ConfigTable(const ConfigTable&) = delete;  // its rows point at it

    std::string name;
    std::vector<std::string> columns;
    std::vector<ConfigRow> rows;  // in the order of the file

    std::vector<const ConfigRow*> Where(std::string_view key, const ConfigRow::Cell& value) const;
    int PositionOf(std::string_view column) const;  // throws if there is none
};

class ConfigTables {
  public:
    // False, with a warning in the log, if the file can't be read completely or isn't a configuration of this game.
    // The previous tables are then kept.
    bool Read(const std::filesystem::path& file);
    const ConfigTable& Table(std::string_view name) const;  // throws if there is none
    bool Empty() const { return tables.empty(); }

  private:
    struct IgnoresCase {
        using is_transparent = void;
        bool operator()(std::string_view a, std::string_view b) const;
    };
    std::map<std::string, ConfigTable, IgnoresCase> tables;
};
