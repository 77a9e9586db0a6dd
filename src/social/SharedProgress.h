// The saved game that this device and the game server last agreed on: sent from here, or taken over or left behind by the
// player. Whichever of them still holds it has nothing to lose, and the other one is simply ahead. Notes that the program writes
// by itself do not count.
#pragma once
#include <string>

#include "platform/base/Json.h"

namespace SharedProgress {
std::string ContentOf(const Json& progress);  // for comparison
std::string ContentHere();

void Note(const std::string& content);
void NoteAlso(const std::string& content);  // the same game with what came along
bool Is(const std::string& content);
}  // namespace SharedProgress
