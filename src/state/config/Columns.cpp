#include "state/config/Columns.h"

#include "state/ConnectDB.h"

namespace {
void Read(const ConfigRow& row, int column, int& field) { field = row.Int(column); }
void Read(const ConfigRow& row, int column, float& field) { field = row.Float(column); }
void Read(const ConfigRow& row, int column, std::string& field) { field = row.Text(column); }

// Copies neighbouring columns to consecutive fields, the first of which is `mapping.field`.
void CopyColumns(const ConfigRow& row, const ColumnMapping& mapping) {
    auto copy = [&](auto* field) {
        for (int i = 0; i < mapping.count; ++i) Read(row, mapping.firstColumn + i, field[i]);
    };
    std::visit(copy, mapping.field);
}
}  // namespace

bool LoadRow(std::string_view table, std::string_view key, const ConfigRow::Cell& value,
             std::initializer_list<ColumnMapping> columns) {
    auto rows = ConnectDB.Table(table).Where(key, value);
    for (const ConfigRow* row : rows)  // if several match, the last one wins
        for (const ColumnMapping& mapping : columns) CopyColumns(*row, mapping);
    return !rows.empty();
}
