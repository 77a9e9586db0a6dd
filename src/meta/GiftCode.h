// Gift codes: each row of the online table is for one device and can be used once. The device remembers used rows, too, because
// the update of the table may fail. A later row can give the same code again.
#pragma once
#include <optional>
#include <vector>

#include "app/DataAnanlytics.h"

namespace GiftCode {
std::optional<ModelGiftCode> FirstUsable(const std::vector<ModelGiftCode>& codes);
void NoteUsed(const ModelGiftCode& code, Removable& owner);
}  // namespace GiftCode
