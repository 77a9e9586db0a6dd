// What a reader copies out of a row: {4, &GameSetting.CUS_NUM} is column 4, {1, &GameSetting.GemsPack[1], 10}
// are columns 1 to 10 into ten numbered fields.
#pragma once
#include <initializer_list>
#include <string>
#include <string_view>
#include <variant>

#include "state/config/ConfigTables.h"

struct Column {
    int position;
    std::variant<int*, float*, std::string*> field;
    int count = 1;
};

// Fills the fields from the rows of a table whose key has this value; of several rows the last one counts.
// False if there is none: the fields keep what they hold.
bool Load(std::string_view table, std::string_view key, const ConfigRow::Cell& value,
          std::initializer_list<Column> columns);
