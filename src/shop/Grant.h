// What was paid for reaches the player once, whenever the store delivers it and however often.
#pragma once
#include "shop/Products.h"

namespace Grant {
bool IsDone(const std::string& transaction);
void Owe(const Prize& prize, OwedPrizes& owed);

// One write: the transaction, the contents as owed, the marks of the pack and the money spent.
Prize Do(const Product& product, const std::string& transaction, OwedPrizes& owed);
}  // namespace Grant
