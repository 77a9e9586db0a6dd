// Gift codes: each is for one device and can be used once. The table online may not hear of it, so the device remembers it, too.
#pragma once
#include <optional>
#include <vector>

#include "app/DataAnanlytics.h"

namespace GiftCode {
std::optional<ModelGiftCode> FirstUsable(const std::vector<ModelGiftCode>& codes);
void NoteUsed(const ModelGiftCode& code, Removable& owner);
}  // namespace GiftCode
