// The map opens the bundle of the day by itself once after each start of the game, except the very first. While this
// offer is due, the map offers neither the helper pack nor the piggy bank.
#pragma once

namespace LimitedOffer {
inline constexpr const char* StageKey = "OpenOffer";  // stored key

void Renew();  // called when the game starts
bool IsDue();
void Drop();  // until the next start, because the player has seen the offer, or another one
}  // namespace LimitedOffer
