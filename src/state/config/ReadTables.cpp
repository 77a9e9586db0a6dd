// Reads all tables of a configuration database.
#include <filesystem>
#include <stdexcept>
#include <string>
#include <utility>

#include "platform/base/Log.h"
#include "platform/storage/Database.h"
#include "state/config/ConfigTables.h"

namespace {
void ReadTable(Database& database, ConfigTable& table) {
    // The names come in the same order as the cells from "select *" below, so an index from
    // ColumnIndex() also fits the rows.
    for (auto& column : database.Query("select name from pragma_table_info(?)", {table.name}))
        table.columnNames.push_back(std::get<std::string>(column[0]));
    std::string escapedName;  // after "from", a table name can't be a bound parameter
    for (char c : table.name) escapedName += c == '"' ? "\"\"" : std::string(1, c);
    // The order matters because LoadRow() lets the last matching row win. Each row keeps a pointer
    // to `table`, which must therefore stay at its address.
    for (auto& cells : database.Query("select * from \"" + escapedName + "\" order by rowid"))
        table.rows.emplace_back(table, std::move(cells));
}
}  // namespace

bool ConfigTables::Read(const std::filesystem::path& file) try {
    Database database(file, Database::Access::ReadOnly);
    // Collects the new tables separately, so an exception halfway leaves the current ones
    // untouched.
    decltype(tables) loaded;
    for (auto& row :
         database.Query("select name from sqlite_master where type = 'table' and name not like 'sqlite_%'")) {
        std::string name = std::get<std::string>(row[0]);
        ReadTable(database, loaded.try_emplace(name, name).first->second);
    }
    // A database without these tables isn't a configuration of this game.
    for (const char* required : {"GamePlay11", "Cus_Order11", "Upgrade_1", "Shop"})
        if (!loaded.contains(required)) throw std::runtime_error(std::string("it has no table ") + required);
    // Moving the map hands over its nodes, so the new tables keep their addresses and their rows
    // still point to them. The old tables are destroyed, along with their rows.
    tables = std::move(loaded);
    return true;
} catch (const std::exception& error) {
    LogWarning("cannot read the configuration database " + file.string() + ": " + error.what());
    return false;
}
