// What was paid for reaches the player once, whenever the store delivers it and however often.
#pragma once
#include "shop/Products.h"

namespace Grant {
inline constexpr const char* Reason = "BUY_IAP";  // of its prizes

bool IsDone(const std::string& transaction);
void Owe(const std::string& transaction, const Prize& prize, OwedPrizes& owed);

// One write: the transaction, the contents as owed, the marks of the pack and the money spent.
Prize Do(const Product& product, const std::string& transaction, OwedPrizes& owed);
}  // namespace Grant
