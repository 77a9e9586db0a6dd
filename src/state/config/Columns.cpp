#include "state/config/Columns.h"

#include "state/ConnectDB.h"

namespace {
void Read(const ConfigRow& row, int column, int& field) { field = row.Int(column); }
void Read(const ConfigRow& row, int column, float& field) { field = row.Float(column); }
void Read(const ConfigRow& row, int column, std::string& field) { field = row.Text(column); }

// Copies `count` neighbouring columns to as many consecutive fields.
void Copy(const ConfigRow& row, const Column& column) {
    auto copy = [&](auto* field) {
        for (int i = 0; i < column.count; ++i) Read(row, column.index + i, field[i]);
    };
    std::visit(copy, column.field);
}
}  // namespace

bool Load(std::string_view table, std::string_view key, const ConfigRow::Cell& value,
          std::initializer_list<Column> columns) {
    auto rows = ConnectDB.Table(table).Where(key, value);
    for (const ConfigRow* row : rows)  // if several match, the last one wins
        for (const Column& column : columns) Copy(*row, column);
    return !rows.empty();
}
