#include "meta/GiftCode.h"

#include "platform/device/Device.h"
#include "platform/store/KeyValueStore.h"

namespace {
std::string Mark(const ModelGiftCode& code) { return "GiftCode_" + code.code; }
}  // namespace

std::optional<ModelGiftCode> GiftCode::FirstUsable(const std::vector<ModelGiftCode>& codes) {
    std::map<std::string, int> rows;  // this device's rows so far, by code
    for (ModelGiftCode one : codes) {
        if (one.deviceID != TheDevice().Id()) continue;
        one.number = ++rows[one.code];
        if (one.state == 0 && one.number > Store().GetInt(Mark(one))) return one;
    }
    return {};
}

void GiftCode::NoteUsed(const ModelGiftCode& code, Removable& owner) {
    Store().SetInt(Mark(code), code.number);
    DataAnanlytics::OnUpdateGiftCode(code.code, owner);
}
