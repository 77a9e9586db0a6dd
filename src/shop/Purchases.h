// Delivers purchases to the player, and records them so that callers can avoid delivering one twice.
#pragma once
#include <string>
#include <vector>

#include "shop/Products.h"

namespace Purchases {
// `transaction` is the app store's id of a purchase. Check IsDelivered first: Deliver would deliver it again.
bool IsDelivered(const std::string& transaction);

// Called when the player orders a product. The payment may be approved only days later, when the pack would contain
// something else; Deliver then gives what it contained at this moment.
void RecordOrder(const Product& product);

// In a single write, records the transaction, adds the pack's contents to `pending`, marks the pack as bought,
// turns off the ads between levels, and updates the total that the player has spent. Returns the contents.
Reward Deliver(const Product& product, const std::string& transaction, PendingRewards& pending);

// Storage key of the latest purchases delivered to this saved game: [{"product": "gems_125", "prize": {...}}].
inline constexpr const char* HistoryKey = "BoughtPrizes";
// Deletes the history and the list of delivered transactions. Called before another saved game, which has its own,
// replaces this one.
void ClearHistory();
// Called when one of two saved games is discarded. Delivers the purchases that only the discarded game has: grants
// their contents at once, and returns them so that a popup can show them. The total that the player has spent
// doesn't change. `history` is what the discarded game stores under HistoryKey.
std::vector<Reward> CarryOver(const std::string& history);
}  // namespace Purchases
