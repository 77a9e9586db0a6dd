// Gift codes. Each row of the online table holds a code for one device and can be used once. The device also
// remembers which rows it has used, because updating the table may fail. Several rows can contain the same code.
#pragma once
#include <optional>
#include <vector>

#include "app/DataAnanlytics.h"

namespace GiftCode {
// Returns the first of these rows that is for this device and hasn't been used.
std::optional<ModelGiftCode> FirstUsable(const std::vector<ModelGiftCode>& rows);
// Updates the online table in the background, even if `owner` is removed in the meantime.
void MarkUsed(const ModelGiftCode& row, Removable& owner);
}  // namespace GiftCode
