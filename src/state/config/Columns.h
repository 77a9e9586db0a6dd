// Copies columns of a configuration table to fields. {4, &GameSetting.CUS_NUM} copies column 4, and
// {1, &GameSetting.GemsPack[1], 10} copies columns 1 to 10 to ten consecutive fields.
#pragma once
#include <initializer_list>
#include <string>
#include <string_view>
#include <variant>

#include "state/config/ConfigTables.h"

struct ColumnMapping {
    int firstColumn;                                 // counted from 0
    std::variant<int*, float*, std::string*> field;  // the first of `count` neighbours
    int count = 1;
};

// Fills the fields from the row that has this value in the column `key`. If several rows match, the last one wins.
// If none does, returns false and leaves the fields unchanged. Throws if the table is missing.
bool LoadRow(std::string_view table, std::string_view key, const ConfigRow::Cell& value,
             std::initializer_list<ColumnMapping> columns);
