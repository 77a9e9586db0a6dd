// The only place that speaks to SQLite: it opens the file, copies every table and closes it again.
#include <sqlite3.h>

#include <stdexcept>

#include "platform/base/Log.h"
#include "state/config/ConfigTables.h"

namespace {
using Database = std::unique_ptr<sqlite3, decltype(&sqlite3_close)>;
using Query = std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)>;

void Check(bool good, sqlite3* database) {
    if (!good) throw std::runtime_error(sqlite3_errmsg(database));
}

Query Ask(sqlite3* database, const std::string& question) {
    sqlite3_stmt* query = nullptr;
    Check(sqlite3_prepare_v2(database, question.c_str(), -1, &query, nullptr) == SQLITE_OK, database);
    return {query, sqlite3_finalize};
}

bool Next(sqlite3* database, const Query& query) {
    int result = sqlite3_step(query.get());
    Check(result == SQLITE_ROW || result == SQLITE_DONE, database);
    return result == SQLITE_ROW;
}

ConfigRow::Cell CellOf(sqlite3_stmt* query, int column) {
    switch (sqlite3_column_type(query, column)) {
        case SQLITE_INTEGER: return sqlite3_column_int64(query, column);
        case SQLITE_FLOAT: return sqlite3_column_double(query, column);
        case SQLITE_NULL: return int64_t{0};
        default: break;
    }
    const unsigned char* text = sqlite3_column_text(query, column);
    return std::string(reinterpret_cast<const char*>(text),
                       static_cast<size_t>(sqlite3_column_bytes(query, column)));
}

void Fill(sqlite3* database, ConfigTable& table) {
    std::unique_ptr<char, decltype(&sqlite3_free)> question(
        sqlite3_mprintf("select * from \"%w\" order by rowid", table.name.c_str()), sqlite3_free);
    Query query = Ask(database, question.get());
    int width = sqlite3_column_count(query.get());
    for (int column = 0; column < width; ++column)
        table.columns.emplace_back(sqlite3_column_name(query.get(), column));
    while (Next(database, query)) {
        std::vector<ConfigRow::Cell> cells;
        cells.reserve(static_cast<size_t>(width));
        for (int column = 0; column < width; ++column) cells.push_back(CellOf(query.get(), column));
        table.rows.emplace_back(table, std::move(cells));
    }
}
}  // namespace

bool ConfigTables::Read(const std::filesystem::path& file) try {
    sqlite3* opened = nullptr;
    int result = sqlite3_open_v2(file.c_str(), &opened, SQLITE_OPEN_READONLY, nullptr);
    Database database(opened, sqlite3_close);
    Check(result == SQLITE_OK, opened);

    decltype(tables) read;
    Query names =
        Ask(opened, "select name from sqlite_master where type = 'table' and name not like 'sqlite_%'");
    while (Next(opened, names)) {
        std::string name = std::get<std::string>(CellOf(names.get(), 0));
        Fill(opened, read.try_emplace(name, name).first->second);
    }
    for (const char* needed : {"GamePlay11", "Cus_Order11", "Upgrade_1", "Shop"})
        if (!read.contains(needed)) throw std::runtime_error(std::string("it has no table ") + needed);
    tables = std::move(read);
    return true;
} catch (const std::exception& problem) {
    LogWarning("the configuration " + file.string() + " cannot be read: " + problem.what());
    return false;
}
