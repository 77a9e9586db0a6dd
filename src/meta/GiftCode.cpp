#include "meta/GiftCode.h"

#include <map>
#include <string>

#include "platform/device/Device.h"
#include "platform/storage/KeyValueStore.h"

namespace {
constexpr int Unused = 0;  // a value of ModelGiftCode::state

// Several rows can hold the same code for this device. `rowNumber` numbers them from 1, and the value stored under
// this key is the number of the last one used.
std::string LastUsedRowKey(const ModelGiftCode& row) { return "GiftCode_" + row.code; }
}  // namespace

std::optional<ModelGiftCode> GiftCode::FirstUsable(const std::vector<ModelGiftCode>& rows) {
    std::map<std::string, int> rowCounts;  // by code: the rows for this device so far
    for (ModelGiftCode row : rows) {       // a copy, because rowNumber is set here
        if (row.deviceID != TheDevice().Id()) continue;
        row.rowNumber = ++rowCounts[row.code];
        if (row.state == Unused && row.rowNumber > Storage().GetInt(LastUsedRowKey(row))) return row;
    }
    return {};
}

void GiftCode::MarkUsed(const ModelGiftCode& row, Removable& owner) {
    Storage().SetInt(LastUsedRowKey(row), row.rowNumber);
    DataAnanlytics::OnUpdateGiftCode(row.code, owner);  // marks all rows with this code in the online table
}
