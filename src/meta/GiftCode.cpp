#include "meta/GiftCode.h"

#include "platform/device/Device.h"
#include "platform/storage/KeyValueStore.h"

namespace {
constexpr int Unused = 0;  // a value of ModelGiftCode::state

// The stored key for the number of the last row with this code that the device has used.
std::string UsedRowsKey(const ModelGiftCode& code) { return "GiftCode_" + code.code; }
}  // namespace

std::optional<ModelGiftCode> GiftCode::FirstUsable(const std::vector<ModelGiftCode>& codes) {
    std::map<std::string, int> rowCounts;  // by code: the rows for this device so far
    for (ModelGiftCode code : codes) {
        if (code.deviceID != TheDevice().Id()) continue;
        code.rowNumber = ++rowCounts[code.code];
        if (code.state == Unused && code.rowNumber > Storage().GetInt(UsedRowsKey(code))) return code;
    }
    return {};
}

void GiftCode::MarkUsed(const ModelGiftCode& code, Removable& owner) {
    Storage().SetInt(UsedRowsKey(code), code.rowNumber);
    DataAnanlytics::OnUpdateGiftCode(code.code, owner);  // marks all rows with this code in the online table
}
