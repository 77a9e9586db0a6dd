// Remembers the last saved game that both this device and the game server knew. If one side still holds that game,
// it has nothing to lose, because the other side is simply ahead. Games are compared by a hash of the player's
// progress; settings and values that the game writes by itself don't count.
#pragma once
#include <string>

#include "platform/base/Json.h"

namespace SharedProgress {
// Storage key of "ID HASH HASH ...": the player's id on the game server, then the hashes of the last saved game that
// both the server and this device knew. It has several if purchases were carried over into it.
inline constexpr const char* HashesKey = "SYNC_CONTENT";

std::string HashOf(const Json& progress);
std::string LocalHash();  // of the game on this device

void SetHash(const std::string& hash);  // replaces all earlier hashes
// Keeps the earlier hashes. Used when the server's game replaces the one on this device: purchases from the old game
// are then added to the new one, which changes its hash.
void AddHash(const std::string& hash);
bool HasHash(const std::string& hash);  // false if it was recorded for another player
}  // namespace SharedProgress
