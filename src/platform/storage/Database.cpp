/*
 * Runs SQL queries on one SQLite connection and returns their rows as copies. Query compiles a
 * query text on its first use, binds the values, steps through the result and turns each column
 * into a Cell. Failures to open, compile, bind or step end in Check, which throws.
 */
#include "platform/storage/Database.h"

#include <sqlite3.h>

#include <stdexcept>

namespace {
constexpr int LockTimeoutMilliseconds = 2000;  // how long to wait while another program locks the file

struct BindValue {
    sqlite3_stmt* statement;
    int index;
    int operator()(int64_t value) const { return sqlite3_bind_int64(statement, index, value); }
    int operator()(double value) const { return sqlite3_bind_double(statement, index, value); }
    int operator()(const std::string& value) const {  // SQLITE_STATIC: not copied, as the value outlives the query
        return sqlite3_bind_text(statement, index, value.data(), static_cast<int>(value.size()), SQLITE_STATIC);
    }
};

Database::Cell CellOf(sqlite3_stmt* statement, int column) {
    switch (sqlite3_column_type(statement, column)) {
        case SQLITE_INTEGER: return sqlite3_column_int64(statement, column);
        case SQLITE_FLOAT: return sqlite3_column_double(statement, column);
        case SQLITE_NULL: return int64_t{0};
        default: break;  // text
    }
    // The text is fetched before its size, so that sqlite3_column_bytes counts the bytes of this
    // UTF-8 form. It must be copied, because the next step invalidates the pointer.
    const unsigned char* text = sqlite3_column_text(statement, column);
    return std::string(reinterpret_cast<const char*>(text),
                       static_cast<size_t>(sqlite3_column_bytes(statement, column)));
}
}  // namespace

Database::Database(const std::filesystem::path& file, Access access) : connection(nullptr, sqlite3_close) {
    sqlite3* database = nullptr;
    int flags = access == Access::ReadOnly ? SQLITE_OPEN_READONLY : SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE;
    // Tables that are only read need no locks, which some network disks lack.
    const char* fileSystem = access == Access::ReadOnly ? "unix-none" : nullptr;
    int result = sqlite3_open_v2(file.c_str(), &database, flags, fileSystem);
    // Takes ownership before the check: SQLite usually returns a handle even if opening fails,
    // which then supplies the error message and must still be closed.
    connection.reset(database);
    Check(result == SQLITE_OK);
    sqlite3_busy_timeout(database, LockTimeoutMilliseconds);
}

std::vector<Database::Row> Database::Query(const std::string& sql, const Row& values) {
    auto cached = preparedStatements.find(sql);
    if (cached == preparedStatements.end()) {
        sqlite3_stmt* prepared = nullptr;
        Check(sqlite3_prepare_v2(connection.get(), sql.c_str(), -1, &prepared, nullptr) == SQLITE_OK);
        // The statements are destroyed before the connection, which is declared earlier;
        // sqlite3_close refuses to close while statements exist.
        cached = preparedStatements.emplace(sql, Statement(prepared, sqlite3_finalize)).first;
    }
    sqlite3_stmt* statement = cached->second.get();
    // Resets the cached statement after an exception too; otherwise it could keep its read lock,
    // and the next call could not bind new values.
    std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> resetAtEnd(statement, sqlite3_reset);
    // SQLite counts parameters from 1: values[0] goes to the first question mark.
    for (int index = 0; index < static_cast<int>(values.size()); ++index)
        Check(std::visit(BindValue{statement, index + 1}, values[static_cast<size_t>(index)]) == SQLITE_OK);

    std::vector<Row> rows;
    int result = 0;
    while ((result = sqlite3_step(statement)) == SQLITE_ROW) {
        Row& row = rows.emplace_back();
        for (int column = 0; column < sqlite3_column_count(statement); ++column)
            row.push_back(CellOf(statement, column));
    }
    // The loop also ends on an error, such as a lock that outlasts the timeout; the rows read so
    // far are then dropped.
    Check(result == SQLITE_DONE);
    return rows;
}

void Database::Check(bool ok) const {
    if (!ok)
        throw std::runtime_error(connection ? sqlite3_errmsg(connection.get())
                                            : "out of memory while opening a database");
}
