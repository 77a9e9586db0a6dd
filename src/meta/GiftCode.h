// Gift codes. Each row of the online table is for one device and can be used once. The device also remembers
// which rows it has used, because updating the table may fail. A later row can contain the same code again.
#pragma once
#include <optional>
#include <vector>

#include "app/DataAnanlytics.h"

namespace GiftCode {
std::optional<ModelGiftCode> FirstUsable(const std::vector<ModelGiftCode>& codes);
void MarkUsed(const ModelGiftCode& code, Removable& owner);
}  // namespace GiftCode
