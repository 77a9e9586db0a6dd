// What was paid for reaches the player once, whenever the store delivers it and however often.
#pragma once
#include "shop/Products.h"

namespace Grant {
bool IsDone(const std::string& transaction);

// One write: the transaction, the contents as owed, the marks of the pack and the money spent.
Prize Do(const Product& product, const std::string& transaction, OwedPrizes& owed);

// Another saved game took the place of the one before: gives what was bought on this device and is not in it. Tells what.
std::vector<Prize> BringAlong();
}  // namespace Grant
