// Gift codes from an online table, in which each row holds a code for one device. A used code is marked in the
// table. The device also remembers it, because updating the table may fail. The same code can be used again if the
// table gets another row with it.
#pragma once
#include <optional>
#include <vector>

#include "app/DataAnanlytics.h"

namespace GiftCode {
// Returns the first of these rows that is for this device and hasn't been used.
std::optional<ModelGiftCode> FirstUsable(const std::vector<ModelGiftCode>& rows);
// Marks the code as used on this device and, in the background, in the online table. `owner` starts that request,
// which continues even if `owner` is removed.
void MarkUsed(const ModelGiftCode& row, Removable& owner);
}  // namespace GiftCode
