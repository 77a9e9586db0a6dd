// Limited-time sales. A sale starts when the pack's card is first shown with known prices, and continues while the
// game is closed. Some packs go on sale again afterwards. A pack that was bought is never on sale again.
#pragma once
#include "shop/Products.h"

namespace SaleWindow {
int SecondsLeft(PACK_IAP pack);  // until the sale ends; 0 if the pack isn't on sale
int StartIfDue(PACK_IAP pack);   // returns SecondsLeft; called while the pack's card is on screen
}  // namespace SaleWindow

// The full price in percent of the reduced one: 250 if a pack costs 4 instead of 10; 0 if it isn't reduced.
int ValuePercent(PACK_IAP pack);
