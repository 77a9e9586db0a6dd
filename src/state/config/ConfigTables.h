// The configuration database with the balance tables, read completely into memory. Rows are found by their value in
// a key column, such as "ID". Read the other columns by index, counted from 0: only their order is fixed, not their
// names. Upper and lower case don't matter in the names of tables and key columns.
#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

class ConfigTable;

class ConfigRow {
  public:
    using Cell = std::variant<int64_t, double, std::string>;

    ConfigRow(const ConfigTable& owner, std::vector<Cell> values) : table(&owner), cells(std::move(values)) {}
    // For a text that isn't a number, Int and Float log an error and return 0. Int truncates.
    int Int(int column) const;
    float Float(int column) const;
    std::string Text(int column) const;
    const Cell& At(int column) const;  // throws if the table has no such column

  private:
    double Number(int column) const;

    const ConfigTable* table;
    std::vector<Cell> cells;
};

class ConfigTable {
  public:
    explicit ConfigTable(std::string tableName) : name(std::move(tableName)) {}
    ConfigTable(const ConfigTable&) = delete;  // because the rows point to their table

    std::string name;
    std::vector<std::string> columnNames;
    std::vector<ConfigRow> rows;  // in the order of the database

    // Returns the rows that have this value in the column `key`. An integer also matches the same number as text.
    std::vector<const ConfigRow*> Where(std::string_view key, const ConfigRow::Cell& value) const;
    int ColumnIndex(std::string_view column) const;  // throws if there is no such column
};

class ConfigTables {
  public:
    // If the file can't be read completely or isn't a configuration of this game, logs a warning, returns false
    // and keeps the previous tables.
    bool Read(const std::filesystem::path& file);
    const ConfigTable& Table(std::string_view name) const;  // throws if there is no such table
    bool Empty() const { return tables.empty(); }

  private:
    struct CaseInsensitiveLess {
        using is_transparent = void;
        bool operator()(std::string_view a, std::string_view b) const;
    };
    std::map<std::string, ConfigTable, CaseInsensitiveLess> tables;
};
