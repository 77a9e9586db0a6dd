// Reads all tables of the configuration file.
#include <stdexcept>

#include "platform/base/Log.h"
#include "platform/storage/Database.h"
#include "state/config/ConfigTables.h"

namespace {
void Fill(Database& database, ConfigTable& table) {
    for (auto& column : database.Query("select name from pragma_table_info(?)", {table.name}))
        table.columns.push_back(std::get<std::string>(column[0]));
    std::string quoted;
    for (char c : table.name) quoted += c == '"' ? "\"\"" : std::string(1, c);
    for (auto& cells : database.Query("select * from \"" + quoted + "\" order by rowid"))
        table.rows.emplace_back(table, std::move(cells));
}
}  // namespace

bool ConfigTables::Read(const std::filesystem::path& file) try {
    Database database(file, Database::Access::Reading);
    decltype(tables) loaded;
    for (auto& row :
         database.Query("select name from sqlite_master where type = 'table' and name not like 'sqlite_%'")) {
        std::string name = std::get<std::string>(row[0]);
        Fill(database, loaded.try_emplace(name, name).first->second);
    }
    for (const char* needed : {"GamePlay11", "Cus_Order11", "Upgrade_1", "Shop"})
        if (!loaded.contains(needed)) throw std::runtime_error(std::string("it has no table ") + needed);
    tables = std::move(loaded);
    return true;
} catch (const std::exception& error) {
    LogWarning("the configuration " + file.string() + " cannot be read: " + error.what());
    return false;
}
