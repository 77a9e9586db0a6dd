/*
 * Runs SQL on one SQLite file and returns the resulting rows as copies in memory. Ask compiles a
 * question on first use and keeps the statement in `queries` under its exact text. Later calls
 * only bind new values and step through the rows. Failures go through Check, which throws with
 * SQLite's message.
 */
#include "platform/store/Database.h"

#include <sqlite3.h>

#include <stdexcept>

namespace {
constexpr int PatienceWithOthers = 2000;  // milliseconds, while another program locks the file

struct Bind {
    sqlite3_stmt* query;
    int place;
    int operator()(int64_t value) const { return sqlite3_bind_int64(query, place, value); }
    int operator()(double value) const { return sqlite3_bind_double(query, place, value); }
    int operator()(const std::string& value) const {  // not copied: the value outlives the query
        return sqlite3_bind_text(query, place, value.data(), static_cast<int>(value.size()), SQLITE_STATIC);
    }
};

Database::Cell CellOf(sqlite3_stmt* query, int column) {
    switch (sqlite3_column_type(query, column)) {
        case SQLITE_INTEGER: return sqlite3_column_int64(query, column);
        case SQLITE_FLOAT: return sqlite3_column_double(query, column);
        case SQLITE_NULL: return int64_t{0};
        default: break;
    }
    // The order matters: fetching the text may convert the value, and the byte count must be that
    // of the converted form. Blobs end up here, too.
    const unsigned char* text = sqlite3_column_text(query, column);
    return std::string(reinterpret_cast<const char*>(text),
                       static_cast<size_t>(sqlite3_column_bytes(query, column)));
}
}  // namespace

Database::Database(const std::filesystem::path& file, For purpose) : opened(nullptr, sqlite3_close) {
    sqlite3* database = nullptr;
    int how = purpose == For::Reading ? SQLITE_OPEN_READONLY : SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE;
    int result = sqlite3_open_v2(file.c_str(), &database, how, nullptr);
    // Comes before the check, because SQLite usually provides a handle even if opening fails.
    // Check reads the message from it, and it is closed when the constructor throws.
    opened.reset(database);
    Check(result == SQLITE_OK);
    sqlite3_busy_timeout(database, PatienceWithOthers);
}

std::vector<Database::Row> Database::Ask(const std::string& question, const Row& values) {
    auto known = queries.find(question);
    if (known == queries.end()) {
        sqlite3_stmt* understood = nullptr;
        Check(sqlite3_prepare_v2(opened.get(), question.c_str(), -1, &understood, nullptr) == SQLITE_OK);
        known = queries.emplace(question, Query(understood, sqlite3_finalize)).first;
    }
    sqlite3_stmt* query = known->second.get();
    // Doesn't own the statement. It resets it on every way out, also when Check throws, so that
    // the next Ask can bind and run it again.
    std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> again(query, sqlite3_reset);
    // SQLite counts places from 1, so values[0] is bound to place 1.
    for (int place = 0; place < static_cast<int>(values.size()); ++place)
        Check(std::visit(Bind{query, place + 1}, values[static_cast<size_t>(place)]) == SQLITE_OK);

    std::vector<Row> rows;
    int result = 0;
    while ((result = sqlite3_step(query)) == SQLITE_ROW) {
        Row& row = rows.emplace_back();
        for (int column = 0; column < sqlite3_column_count(query); ++column)
            row.push_back(CellOf(query, column));
    }
    // The loop also ends on an error, for example if the file stays locked for too long. The rows
    // read so far are then discarded.
    Check(result == SQLITE_DONE);
    return rows;
}

void Database::Check(bool good) const {
    if (!good)
        throw std::runtime_error(opened ? sqlite3_errmsg(opened.get()) : "there is no memory for a database");
}
