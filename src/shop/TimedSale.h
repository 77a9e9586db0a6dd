// Sales in the shop: a pack has a reduced price for a limited time. A sale starts when the pack's
// card is first shown and the prices are known. It continues while the game is closed. After it has ended, some
// packs go on sale again, but never after the player has bought them.
#pragma once
#include "shop/Products.h"

namespace TimedSale {
int SecondsLeft(PACK_IAP pack);                  // until the sale ends; 0 if the pack isn't on sale
int StartIfDueAndGetSecondsLeft(PACK_IAP pack);  // starts the sale if it is due, then returns SecondsLeft(pack)
}  // namespace TimedSale

// The full price as a whole percentage of the reduced one, rounded up to a multiple of 5: 250 if the full price is
// 10 and the reduced one 4. Returns 0 if the pack has no reduced price, or prices are unknown.
int FullPricePercent(PACK_IAP pack);
