// Delivers each purchase to the player exactly once, no matter when and how often the app store reports it.
#pragma once
#include "shop/Products.h"

namespace Purchases {
// `transaction` is the app store's id of a purchase. Deliver doesn't check IsDelivered; its caller must.
bool IsDelivered(const std::string& transaction);

// In a single write, records the transaction, adds the pack's contents to `pending`, marks the pack as bought,
// turns off the ads between levels, and updates the total that the player has spent. Returns the contents.
Reward Deliver(const Product& product, const std::string& transaction, PendingRewards& pending);

// Storage key of the purchases that were made in this saved game: [{"product": "gems_125", "prize": {...}}].
inline constexpr const char* HistoryKey = "BoughtPrizes";
void ClearHistory();  // called before another saved game replaces this one and brings its own history
// Called when the player gives up another saved game for this one. Delivers those purchases of the other game
// that this one lacks, and returns their contents. `history` is the value of the other game's HistoryKey.
std::vector<Reward> CarryOver(const std::string& history);
}  // namespace Purchases
