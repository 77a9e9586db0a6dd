// What was paid for reaches the player once, whenever the store delivers it and however often.
#pragma once
#include "shop/Products.h"

namespace Grant {
bool IsDone(const std::string& transaction);

// One write: the transaction, the contents as owed, the marks of the pack and the money spent.
Prize Do(const Product& product, const std::string& transaction, OwedPrizes& owed);

// Stored with each saved game: what was bought for it, [{"product": "gems_125", "prize": {...}}].
inline constexpr const char* Bought = "BoughtPrizes";
void Forget();  // before another saved game takes this one's place: it tells its own purchases, if it has any
// Another game is given up for this one: gives what was bought for that and is missing here. Tells what.
std::vector<Prize> BringAlong(const std::string& bought);
}  // namespace Grant
