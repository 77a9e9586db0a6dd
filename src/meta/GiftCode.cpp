#include "meta/GiftCode.h"

#include "platform/device/Device.h"
#include "platform/store/KeyValueStore.h"

namespace {
std::string Mark(const ModelGiftCode& code) { return "GiftCode_" + code.code; }
}  // namespace

std::optional<ModelGiftCode> GiftCode::FirstUsable(const std::vector<ModelGiftCode>& codes) {
    for (const ModelGiftCode& one : codes)
        if (one.state == 0 && one.deviceID == TheDevice().Id() && !Store().HasKey(Mark(one))) return one;
    return {};
}

void GiftCode::NoteUsed(const ModelGiftCode& code, Removable& owner) {
    Store().SetInt(Mark(code), 1);
    DataAnanlytics::OnUpdateGiftCode(code.code, owner);
}
