// Delivers each purchase to the player exactly once, no matter when and how often the store reports it.
#pragma once
#include "shop/Products.h"

namespace Grant {
bool IsDone(const std::string& transaction);

// Records in one write: the transaction, the contents as owed, the flags of the pack and the money spent.
Reward Deliver(const Product& product, const std::string& transaction, PendingRewards& pending);

// Key of the purchases made for a saved game, and stored with it: [{"product": "gems_125", "prize": {...}}].
inline constexpr const char* BoughtKey = "BoughtPrizes";
void ClearRecord();  // before another saved game replaces this one; that game brings its own purchases, if any
// Called when the player gives up another saved game for this one: delivers the purchases of that game that are missing
// here, and returns them.
std::vector<Reward> CarryOver(const std::string& purchases);
}  // namespace Grant
