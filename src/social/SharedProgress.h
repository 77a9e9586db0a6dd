// The saved game that this device and the game server last agreed on: sent from here, or accepted or rejected by the player.
// A side that still holds it has nothing to lose, and the other one is simply ahead. Values that the program writes by
// itself don't count.
#pragma once
#include <string>

#include "platform/base/Json.h"

namespace SharedProgress {
std::string ContentOf(const Json& progress);  // a hash for comparisons
std::string ContentHere();

void Record(const std::string& content);
void RecordAlso(const std::string& content);  // the same game after purchases were carried over
bool Matches(const std::string& content);
}  // namespace SharedProgress
