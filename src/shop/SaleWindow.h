// Times when a pack costs less. A sale begins when the pack's card is first shown with known prices, continues while the
// game is closed, and ends for good when the pack is bought.
#pragma once
#include "shop/Products.h"

// Both return the seconds left, or 0 at the normal price.
namespace SaleWindow {
int StartIfDue(PACK_IAP pack);  // for a card that is on screen: begins the sale if it is due
int SecondsLeft(PACK_IAP pack);
}  // namespace SaleWindow

int ValuePercent(PACK_IAP pack);  // what the reduced price is worth: 250 for 4 instead of 10; 0 if it isn't lower
