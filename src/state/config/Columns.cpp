#include "state/config/Columns.h"

#include "state/ConnectDB.h"

namespace {
void Read(const ConfigRow& row, int position, int& field) { field = row.Int(position); }
void Read(const ConfigRow& row, int position, float& field) { field = row.Real(position); }
void Read(const ConfigRow& row, int position, std::string& field) { field = row.Text(position); }

void Copy(const ConfigRow& row, const Column& column) {
    auto copy = [&](auto* field) {
        for (int n = 0; n < column.count; ++n) Read(row, column.position + n, field[n]);
    };
    std::visit(copy, column.field);
}
}  // namespace

bool Load(std::string_view table, std::string_view key, const ConfigRow::Cell& value,
          std::initializer_list<Column> columns) {
    auto rows = ConnectDB.Table(table).Where(key, value);
    for (const ConfigRow* row : rows)
        for (const Column& column : columns) Copy(*row, column);
    return !rows.empty();
}
